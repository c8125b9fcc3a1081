// All patterns in one tree. At each node "_" is tried first, then the word itself, then "*". A wildcard takes
// one word or more, as few as possible, and never a mark.
#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <unordered_map>
#include <vector>

namespace chat {

class PathTree {
public:
    using Path = std::vector<std::wstring>;
    static constexpr wchar_t const* MARK = L"|"; // between the parts of a path

    struct Span {
        int begin, end;
    };
    struct Match {
        int value;
        std::vector<Span> wildcards; // what each took of the path
    };

    void add(Path const&, int value); // of two equal paths the later holds
    std::optional<Match> match(Path const&) const;
    int size() const { return m_size; }

private:
    class Walk;
    static constexpr int NONE = -1;
    enum Sign { sign_UNDERSCORE, sign_STAR, sign_MARK };

    static uint64_t pairOf(int node, int number) { return uint64_t(node) << 32 | uint32_t(number); }
    int child(int node, int word) const;

    std::unordered_map<std::wstring, int> m_words{
        {L"_", sign_UNDERSCORE}, {L"*", sign_STAR}, {MARK, sign_MARK}};
    std::unordered_map<uint64_t, int> m_children; // by node and word
    std::vector<int> m_values{NONE};              // by node; the first is the root
    int m_size = 0;
};

} // namespace chat
