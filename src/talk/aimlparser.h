// The categories of AIML 1.0.1 files, read into one tree. Once it is loaded, nothing changes it.
//
// In the embedded files a category may have an element <words>. Then it answers not only its pattern, but any
// sentence that speaks of the same: that shares the words of both. Below a <topic> it does so only in the
// game of that name, or in "set-up".
#pragma once
#include "base/xml.h"
#include "talk/nearest.h"
#include "talk/pathtree.h"

#include <atomic>
#include <deque>

class QXmlStreamReader;

namespace chat {

inline constexpr wchar_t const* BOT_NAME = L"Nuvik";

struct Category {
    mylb::XmlElement answer; // the template; its texts are children without a name
    bool isEmbedded = false;
    std::wstring question, place; // its pattern as it is written, and its topic
};

class AIMLParser {
public:
    // Loading ends as soon as the flag is raised.
    AIMLParser(MyWord const& words, std::atomic<bool> const& stop)
        : m_words(words)
        , m_stop(stop) {}

    // Every set in the folder and below it, then the files of the list, which hold where paths are equal.
    void init(std::wstring const& folder, std::wstring const& list);
    void loadFile(std::wstring const& path); // of a broken one, what stands before the fault; the log tells

    MyWord const& words() const { return m_words; }
    PathTree const& tree() const { return m_tree; }
    Category const& category(int value) const { return m_categories[value]; }

    struct Near {
        Category const* category = nullptr;
        double share = 0; // of what is said
        bool isOnly = true;
    };
    Near nearest(WordCounts const& said, std::wstring const& place) const;

private:
    void readElement(QXmlStreamReader&, mylb::XmlElement&, int depth) const;
    void add(mylb::XmlElement& category, std::wstring const& topic, bool isEmbedded);

    MyWord const& m_words;
    std::atomic<bool> const& m_stop;
    PathTree m_tree;
    std::deque<Category> m_categories;
    NearestText m_subjects;
    std::vector<int> m_categoriesOfSubjects;
};

} // namespace chat
