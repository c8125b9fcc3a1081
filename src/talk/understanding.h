// What a typed line asks for: as a whole, or in its parts. People tell a story and ask then, or ask two
// things at once.
#pragma once
#include "talk/meanings.h"

#include <functional>

namespace chat {

struct Understood {
    struct Part {
        std::wstring text; // as it was typed
        Meaning meaning;
        bool isOrder() const { return meaning.question.ends_with(L'!'); }
    };
    enum Degree { NOTHING, GUESSED, PARTLY, WELL };

    std::vector<Part> parts; // to be answered one after the other
    Degree degree = NOTHING;
};

Understood understand(std::wstring const& line,
                      std::function<Meaning(std::wstring const& text)> const& meaningOf);

bool asksAnything(std::wstring const& text); // in any of its clauses
bool isQuestion(std::wstring const& text);   // and no request: by its mark, or by how it begins

} // namespace chat
