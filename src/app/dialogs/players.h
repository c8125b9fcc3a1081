// "Set players": who plays each side of a match of two computers, and how well.
#pragma once
#include "app/widgets/windows.h"
#include "core/play/engine.h"

#include <QDialog>
#include <array>
#include <vector>

class QComboBox;

class players : public QDialog, public HeldWindow {
    Q_OBJECT

public:
    explicit players(QWidget* parent);

    void start();
    void accept() override;
    void setVisible(bool) override; // the players selector shows that a match is being arranged
    void onNewGame() override { close(); }
    void onMove() override;

private:
    struct Candidate {
        GAME_PLAYER kind;
        std::wstring name;
        bool takesLevels;
        bool operator==(Candidate const&) const = default;
    };
    struct Side {
        QComboBox *engine, *level;
    };

    void fill();
    std::vector<Candidate> findCandidates() const;
    void offerLevels(Side const&);
    Candidate const& chosen(Side const&) const;

    std::vector<Candidate> m_candidates; // the rows of both selectors
    std::array<Side, 2> m_sides;
};
