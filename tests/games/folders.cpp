// The arrows between the folders of src/.
#include "projectfiles.h"

#include <QDir>
#include <QDirIterator>
#include <QRegularExpression>

#include <map>

namespace {

void checkIncludes(QString const& folder, QStringList const& files, QString const& from,
                   QStringList const& allowed) {
    QRegularExpression const included("#include \"" + from + "(\\w+)/.*");
    for (QDirIterator file(inProject("src/" + folder), files, QDir::Files, QDirIterator::Subdirectories);
         file.hasNext();)
        for (auto lines = included.globalMatch(contentOf(file.next())); lines.hasNext();) {
            auto const line = lines.next();
            CHECK_MESSAGE(allowed.contains(line.captured(1)), file.filePath().toStdString(), ": ",
                          line.captured().toStdString());
        }
}

} // namespace

TEST_CASE("a folder of src/ includes only from those that its library is linked with") {
    QRegularExpression const library(R"(nuvik_library\((\w+)([^)]*)\))"), linked(R"(nuvik_(\w+))");
    std::map<QString, QStringList> allowed;
    for (auto libraries = library.globalMatch(contentOf(inProject("CMakeLists.txt"))); libraries.hasNext();) {
        auto const found = libraries.next();
        QString const folder = found.captured(1);
        allowed[folder] << folder;
        for (auto others = linked.globalMatch(found.captured(2)); others.hasNext();)
            allowed[folder] += allowed[others.next().captured(1)];
        checkIncludes(folder, {"*.h", "*.cpp"}, "", allowed[folder]);
    }
    CHECK(allowed.contains("app"));
}

TEST_CASE("the headers of core and app include only from folders that ARCHITECTURE.md names before theirs") {
    QString const page = contentOf(inProject("ARCHITECTURE.md"));
    for (QString const folder : {"core", "app"}) {
        QRegularExpression const paragraph("\nsrc/" + folder + "/(.*(\n .*)*)"), name("(\\w+)/");
        QStringList named;
        for (auto names = name.globalMatch(paragraph.match(page).captured(1)); names.hasNext();) {
            named << names.next().captured(1);
            checkIncludes(folder + '/' + named.back(), {"*.h"}, folder + '/', named);
        }
        CHECK(named.size() ==
              QDir(inProject("src/" + folder)).entryList(QDir::Dirs | QDir::NoDotAndDotDot).size());
    }
}
