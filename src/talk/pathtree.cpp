#include "talk/pathtree.h"

#include <unordered_set>

namespace chat {

// One look-up. It never tries a node twice at the same word, so many wildcards cost little.
class PathTree::Walk {
public:
    Walk(PathTree const& tree, Path const& path)
        : m_tree(tree) {
        for (std::wstring const& word : path) {
            auto const known = tree.m_words.find(word);
            m_path.push_back(known == tree.m_words.end() ? NONE : known->second);
        }
    }

    bool from(int node, int at) {
        if (node == NONE) return false;
        if (at == int(m_path.size())) return (m_match.value = m_tree.m_values[node]) != NONE;
        if (!m_tried.insert(pairOf(node, at)).second) return false;
        return fromWildcard(m_tree.child(node, sign_UNDERSCORE), at) ||
               from(m_tree.child(node, m_path[at]), at + 1) ||
               fromWildcard(m_tree.child(node, sign_STAR), at);
    }

    Match m_match{NONE, {}};

private:
    bool fromWildcard(int node, int begin) {
        if (node == NONE) return false;
        for (int last = begin; last < int(m_path.size()) && m_path[last] != sign_MARK; ++last) {
            m_match.wildcards.push_back({begin, last + 1});
            if (from(node, last + 1)) return true;
            m_match.wildcards.pop_back();
        }
        return false;
    }

    PathTree const& m_tree;
    std::vector<int> m_path;
    std::unordered_set<uint64_t> m_tried;
};

int PathTree::child(int node, int word) const {
    auto const found = m_children.find(pairOf(node, word));
    return found == m_children.end() ? NONE : found->second;
}

void PathTree::add(Path const& path, int value) {
    int node = 0;
    for (std::wstring const& word : path) {
        int const number = m_words.try_emplace(word, int(m_words.size())).first->second;
        auto const [edge, isNew] = m_children.try_emplace(pairOf(node, number), int(m_values.size()));
        if (isNew) m_values.push_back(NONE);
        node = edge->second;
    }
    m_size += m_values[node] == NONE;
    m_values[node] = value;
}

std::optional<PathTree::Match> PathTree::match(Path const& path) const {
    Walk walk(*this, path);
    if (!walk.from(0, 0)) return {};
    return std::move(walk.m_match);
}

} // namespace chat
