#include "app/start/startup.h"

#include "base/files.h"
#include "base/messages.h"

#include <QDateTime>
#include <QFileInfo>
#include <QGuiApplication>
#include <QSettings>
#include <QTextCodec>
#include <clocale>

namespace nuvik {

constexpr char OPENGL[] = "QT_XCB_GL_INTEGRATION";
static bool isOpenGLOff = false;

void chooseScreen() {
    QGuiApplication::setAttribute(Qt::AA_EnableHighDpiScaling);
    QGuiApplication::setHighDpiScaleFactorRoundingPolicy(Qt::HighDpiScaleFactorRoundingPolicy::PassThrough);
    QGuiApplication::setAttribute(Qt::AA_UseHighDpiPixmaps); // sharp icons at 200 %
    isOpenGLOff = !qEnvironmentVariableIsSet(OPENGL);
    if (isOpenGLOff) qputenv(OPENGL, "none");
}

void forgetScreenChoice() {
    if (isOpenGLOff) qunsetenv(OPENGL);
}

void useUtf8() {
    std::setlocale(LC_ALL, "C.UTF-8");
    QTextCodec::setCodecForLocale(QTextCodec::codecForName("UTF-8"));
}

StartConfig startFolders(mylb::MyQTAppl& program, std::wstring const& programPath) {
    program.init();
    QDate const installed = QFileInfo(QString::fromStdWString(programPath)).lastModified().toUTC().date();
    program.setIntsallDate(installed.year(), installed.month() - 1, installed.day());

    // On macOS the program is a bundle, a folder.
    constexpr std::wstring_view BUNDLE = L"Nuvik.app";
    size_t const bundle = programPath.find(BUNDLE);
    program.setInstallForExec(bundle == std::wstring::npos ? programPath
                                                           : programPath.substr(0, bundle + BUNDLE.size()));

    std::wstring const missing = program.setDefaultsFolder();
    mylb::makeOwnFolder(QFileInfo(QSettings().fileName()).path().toStdWString()); // Qt would let everybody in
    StartConfig config;
    if (!program.m_configPath.empty()) config = readStartConfig(program.m_configPath);
    if (!missing.empty())
        program.warning(L"The folder " + missing + L" can't be created: settings and games will not be kept.",
                        program.m_name);
    return config;
}

void startTexts(mylb::MyQTAppl& program) {
    mylb::loadMessages();
    program.m_author = mylb::getText(L"author");
    program.m_releaseDate = mylb::getMessage(msg_RELEASE_DATE);
    program.setVersion(mylb::getMessage(msg_VERSION));
}

} // namespace nuvik
