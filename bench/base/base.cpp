// What the library's everyday calls cost.
#include "base/logger.h"
#include "base/messages.h"
#include "base/textfile.h"
#include "measure.h"

#include <QFile>
#include <QTemporaryDir>

#include <cstdio>

using namespace mylb;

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
    std::printf("text file with variables %8.0f lines/s\n", reader.m_lineNo / seconds);
}

static void messageTexts() {
    std::printf("reading all texts        %8.2f ms\n", secondsOf(loadMessages) * 1e3);

    constexpr int CALLS = 10'000'000;
    size_t volatile length = 0;
    double const seconds = secondsOf([&] {
        for (int i = 0; i < CALLS; ++i) length = getMessage(MSGCode(i % 256)).size();
    });
    std::printf("text by code             %8.2f ns\n", seconds / CALLS * 1e9);
}

static void silentLog() {
    constexpr int CALLS = 10'000'000;
    Logger logger;
    std::wstring const text = L"text";
    double const seconds = secondsOf([&] {
        for (int i = 0; i < CALLS; ++i) Logger::me().println(L"move ", i, text, 1.5);
    });
    std::printf("log call while it is off %8.2f ns\n", seconds / CALLS * 1e9);
}

int main() {
    textLines();
    messageTexts();
    silentLog();
}
