// A tree of cells that keeps its nodes for the next use.
#pragma once

#include <memory>
#include <utility>
#include <vector>

class CELL;

struct CellNode {
    CELL* m_pCell = nullptr;                           // null: the root
    std::vector<std::unique_ptr<CellNode>> m_children; // beyond m_used: spare ones
    int m_used = 0;
    int m_depth = 0;

    void reset() {
        for (int i = 0; i < m_used; ++i) m_children[i]->reset();
        m_used = 0;
    }
};

class CellTree {
public:
    CellNode* m_pRoot = nullptr; // the user's
    CellNode* m_pCurrent = nullptr;

    void reset() {
        if (m_pRoot) m_pRoot->reset();
    }
    // Makes a node the one that gets children, and returns the one before.
    CellNode* select(CellNode* node) { return std::exchange(m_pCurrent, node); }
    CellNode* add(CELL* cell) {
        CellNode& parent = *m_pCurrent;
        if (parent.m_used == int(parent.m_children.size()))
            parent.m_children.push_back(std::make_unique<CellNode>());
        CellNode& node = *parent.m_children[parent.m_used++];
        node.m_pCell = cell;
        node.m_depth = parent.m_depth + 1;
        node.m_used = 0;
        return &node;
    }
};
