// What the library's everyday calls cost.
#include "base/textfile.h"
#include "base/xml.h"

#include <QFile>
#include <QTemporaryDir>

#include <chrono>
#include <cstdio>

using namespace mylb;

template<class Work>
static double secondsOf(Work work) {
    auto const start = std::chrono::steady_clock::now();
    work();
    return std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
}

static void textLines() {
    QTemporaryDir folder;
    QFile file(folder.filePath("lines"));
    if (!file.open(QIODevice::WriteOnly)) return;
    file.write(".home=/data\n");
    for (int i = 1; i < 100'000; ++i)
        file.write("key" + QByteArray::number(i) + " = ${home}/some/file ; a note\n");
    file.close();

    MyTextFile reader;
    reader.m_variables = reader.m_decode = true;
    double const seconds = secondsOf([&] { reader.readFile(file.fileName().toStdWString()); });
    std::printf("text file with variables  %8.0f lines/s\n", reader.m_lineNo / seconds);
}

static void messageTexts() {
    double const seconds = secondsOf([] { readXml(L":/resources/strings.xml"); });
    std::printf("reading strings.xml       %8.2f ms\n", seconds * 1e3);
}

int main() {
    textLines();
    messageTexts();
}
