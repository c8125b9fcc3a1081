#pragma once

#include <array>
#include <bit>
#include <cstdint>

namespace draughts {

// A set of board cells, one bit a cell, in as many words as the board needs.
template<int WORDS>
struct CellSet {
    std::array<uint64_t, WORDS> words{};

    static CellSet of(int cell) {
        CellSet set;
        set.add(cell);
        return set;
    }

    bool has(int cell) const { return words[cell >> 6] >> (cell & 63) & 1; }
    void add(int cell) { words[cell >> 6] |= uint64_t(1) << (cell & 63); }
    void remove(int cell) { words[cell >> 6] &= ~(uint64_t(1) << (cell & 63)); }
    void move(int from, int to) {
        remove(from);
        add(to);
    }

    bool empty() const {
        uint64_t all = 0;
        for (uint64_t word : words) all |= word;
        return !all;
    }
    int count() const {
        int sum = 0;
        for (uint64_t word : words) sum += std::popcount(word);
        return sum;
    }

    // Every cell moved up by so many numbers; a negative step moves down. Up to 63.
    CellSet shifted(int step) const {
        CellSet result;
        for (int i = 0; i < WORDS; ++i) {
            if (step >= 0) {
                result.words[i] = words[i] << step;
                if (i && step) result.words[i] |= words[i - 1] >> (64 - step);
            } else {
                result.words[i] = words[i] >> -step;
                if (i + 1 < WORDS) result.words[i] |= words[i + 1] << (64 + step);
            }
        }
        return result;
    }

    friend CellSet operator&(CellSet a, CellSet const& b) {
        for (int i = 0; i < WORDS; ++i) a.words[i] &= b.words[i];
        return a;
    }
    friend CellSet operator|(CellSet a, CellSet const& b) {
        for (int i = 0; i < WORDS; ++i) a.words[i] |= b.words[i];
        return a;
    }
    // The cells of a that are not in b.
    friend CellSet operator-(CellSet a, CellSet const& b) {
        for (int i = 0; i < WORDS; ++i) a.words[i] &= ~b.words[i];
        return a;
    }
    bool operator==(CellSet const&) const = default;

    // for (int cell : set) visits the cells in ascending order.
    struct Iterator {
        CellSet rest;
        int word = 0;

        void skipEmptyWords() {
            while (word < WORDS && !rest.words[word]) ++word;
        }
        int operator*() const { return word * 64 + std::countr_zero(rest.words[word]); }
        Iterator& operator++() {
            rest.words[word] &= rest.words[word] - 1;
            skipEmptyWords();
            return *this;
        }
        bool operator!=(Iterator const& end) const { return word != end.word; }
    };
    Iterator begin() const {
        Iterator first{*this};
        first.skipEmptyWords();
        return first;
    }
    Iterator end() const { return {{}, WORDS}; }
};

} // namespace draughts
