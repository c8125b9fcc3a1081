// clang-format off
// The settings of every game, one row a game. What isn't named has the default of GameSettings.
#pragma once

#include "base/messages.h"
#include "core/game/gamesettings.h"

namespace settings {

inline constexpr GameSettings Annexation{
    .code = GAME_CODE(241), .key = L"othello", .name = msg_GAME_ANNEXATION, .group = group_OTHELLO,
    .rows = 10, .cols = 10, .markStyle = mark_HALF, .notation = notation_AN, .levels = 9,
    .helpName = L"annexation"};

inline constexpr GameSettings ArgentinianCheckers{
    .code = GAME_CODE(288), .key = L"argentinian_checkers", .name = msg_GAME_ARG_CHECKERS,
    .menuLabel = msg_GAME_SHORT_ARG_CHECKERS, .group = group_CHECKERS, .rows = 8, .cols = 8,
    .sizes = {{{8, 8}}}, .moveKind = kind_MOVE, .boardKind = field_NUMBERED_ODD,
    .sideNaming = pieces_DRAUGHTS, .notation = notation_AN, .otherNotations = notations(notation_CHECKERS2),
    .firstIsBlack = false, .maxType = type_KING, .levels = 11, .depthOffset = 2, .transpositionTable = true};

inline constexpr GameSettings ArmenianCheckers{
    .code = GAME_CODE(267), .key = L"armenian_checkers", .name = msg_GAME_AR_CHECKERS,
    .menuLabel = msg_GAME_SHORT_AR_CHECKERS, .group = group_CHECKERS_NON_DIAG, .rows = 8, .cols = 8,
    .sizes = {{{8, 8}}}, .moveKind = kind_MOVE, .boardKind = field_CHECKERED, .sideNaming = pieces_DRAUGHTS,
    .notation = notation_AN, .firstIsBlack = false, .maxType = type_KING, .levels = 9, .depthOffset = 1,
    .transpositionTable = true, .articleName = L"Armenian_draughts"};

inline constexpr GameSettings AmericanCheckersGiveAway{
    .code = GAME_CODE(33), .key = L"poddavki", .name = msg_GAME_AMERICAN_GIVEAWAY,
    .menuLabel = msg_GAME_SHORT_AMERICAN_GIVEAWAY, .group = group_CHECKERS_GIVEAWAY, .rows = 8, .cols = 8,
    .sizes = {{{8, 8}}}, .moveKind = kind_MOVE, .boardKind = field_NUMBERED, .sideNaming = pieces_DRAUGHTS,
    .notation = notation_CHECKERS2, .maxType = type_KING, .levels = 11, .depthOffset = 2,
    .searchMode = search_BOOK, .transpositionTable = true, .offersEngines = true};

inline constexpr GameSettings Amazons{
    .code = GAME_CODE(53), .key = L"amazons", .name = msg_GAME_AMAZONS, .group = group_STALEMATE, .rows = 10,
    .cols = 10, .sizes = {{{10, 10}}}, .moveKind = kind_MOVE, .sideNaming = pieces_CHESS,
    .markStyle = mark_NUMBER, .notation = notation_AN, .firstIsBlack = false, .minType = type_QUEEN,
    .maxType = type_QUEEN, .levels = 6, .depthFactor = 2, .searchMode = search_BOOK,
    .transpositionTable = true, .searchText = L"Amazons board game", .articleName = L"Game_of_the_Amazons"};

inline constexpr GameSettings AmericanCheckers{
    .code = GAME_CODE(21), .key = L"checkers", .name = msg_GAME_CHECKERS,
    .menuLabel = msg_GAME_SHORT_CHECKERS, .group = group_CHECKERS, .rows = 8, .cols = 8, .sizes = {{{8, 8}}},
    .moveKind = kind_MOVE, .boardKind = field_NUMBERED, .sideNaming = pieces_DRAUGHTS,
    .notation = notation_CHECKERS2, .pdnType = PDN_GAME_TYPE(21), .maxType = type_KING, .levels = 12,
    .depthOffset = 2, .searchMode = search_BOOK, .transpositionTable = true, .offersEngines = true,
    .openingBook = L"checkers.xml", .articleName = L"checkers"};

inline constexpr GameSettings Ataxx{
    .code = GAME_CODE(52), .key = L"ataxx", .name = msg_GAME_ATAXX, .group = group_OTHELLO, .rows = 7,
    .cols = 7, .sizes = {{{7, 7}}}, .moveKind = kind_MOVE, .notation = notation_AN, .levels = 8,
    .depthOffset = 1, .subCode = 4, .articleName = L"Ataxx"};

inline constexpr GameSettings Barrier{
    .code = GAME_CODE(207), .key = L"barrier", .name = msg_GAME_BARRIER, .group = group_STALEMATE, .rows = 7,
    .cols = 7, .sizes = {{{7, 7}, {8, 8}, {9, 9}, {10, 10}}}, .moveKind = kind_MOVE, .notation = notation_AN,
    .levels = 9, .subCode = 6, .searchText = L"Barrier board game"};

inline constexpr GameSettings Bluenile{
    .code = GAME_CODE(233), .key = L"bluenile", .name = msg_GAME_BLUENILE, .group = group_STALEMATE,
    .dimension = 6, .hexFirstRow = 5, .hexLongestRow = 9, .boardKind = field_HEXAGONS, .levels = 6};

inline constexpr GameSettings BrazilianCheckers{
    .code = GAME_CODE(23), .key = L"br_checkers", .name = msg_GAME_BR_CHECKERS,
    .menuLabel = msg_GAME_SHORT_BR_CHECKERS, .group = group_CHECKERS, .rows = 8, .cols = 8,
    .sizes = {{{8, 8}}}, .moveKind = kind_MOVE, .boardKind = field_NUMBERED, .sideNaming = pieces_DRAUGHTS,
    .notation = notation_AN, .otherNotations = notations(notation_CHECKERS2), .pdnType = PDN_GAME_TYPE(26),
    .firstIsBlack = false, .maxType = type_KING, .levels = 14, .transpositionTable = true,
    .offersEngines = true, .articleName = L"Brazilian_draughts"};

inline constexpr GameSettings BrazilianGiveAwayCheckers{
    .code = GAME_CODE(38), .key = L"poddavki", .name = msg_GAME_BR_CHECKERS_GIVEAWAY,
    .menuLabel = msg_GAME_SHORT_BR_GIVEAWAY, .group = group_CHECKERS_GIVEAWAY, .rows = 8, .cols = 8,
    .sizes = {{{8, 8}}}, .moveKind = kind_MOVE, .boardKind = field_NUMBERED, .sideNaming = pieces_DRAUGHTS,
    .notation = notation_AN, .firstIsBlack = false, .maxType = type_KING, .levels = 11, .depthOffset = 2,
    .transpositionTable = true};

inline constexpr GameSettings Brazilian2StepCheckers{
    .code = GAME_CODE(277), .key = L"br_checkers_2step", .name = msg_GAME_BR_CHECKERS_2STEP,
    .menuLabel = msg_GAME_SHORT_BR_2STEP, .group = group_CHECKERS_2STEP, .rows = 8, .cols = 8,
    .sizes = {{{8, 8}}}, .moveKind = kind_MOVE, .boardKind = field_NUMBERED, .sideNaming = pieces_DRAUGHTS,
    .notation = notation_AN, .firstIsBlack = false, .maxType = type_KING, .levels = 9, .depthOffset = 1,
    .transpositionTable = true};

inline constexpr GameSettings Breakthrough{
    .code = GAME_CODE(208), .key = L"breakthrough", .name = msg_GAME_BREAKTHROUGH, .group = group_RACE,
    .rows = 8, .cols = 8, .sizes = {{{8, 8}}}, .moveKind = kind_MOVE, .sideNaming = pieces_CHESS,
    .markStyle = mark_NUMBER, .notation = notation_AN, .firstIsBlack = false, .minType = type_PAWN,
    .maxType = type_PAWN, .levels = 9, .depthOffset = 1, .transpositionTable = true,
    .articleName = L"Breakthrough_(board_game)"};

inline constexpr GameSettings CanadaCheckers{
    .code = GAME_CODE(27), .key = L"cn_checkers", .name = msg_GAME_CN_CHECKERS,
    .menuLabel = msg_GAME_SHORT_CN_CHECKERS, .group = group_CHECKERS_LARGE, .rows = 12, .cols = 12,
    .sizes = {{{12, 12}}}, .moveKind = kind_MOVE, .boardKind = field_CHECKERED, .sideNaming = pieces_DRAUGHTS,
    .notation = notation_AN, .firstIsBlack = false, .maxType = type_KING, .levels = 8, .depthOffset = 1,
    .transpositionTable = true, .articleName = L"Canadian_Checkers"};

inline constexpr GameSettings MalaysianCheckers{
    .code = GAME_CODE(59), .key = L"malaysian_checkers", .name = msg_GAME_MALAYSIAN_CHECKERS,
    .menuLabel = msg_GAME_SHORT_MALAYSIAN_CHECKERS, .group = group_CHECKERS_LARGE, .rows = 12, .cols = 12,
    .sizes = {{{12, 12}}}, .moveKind = kind_MOVE, .boardKind = field_CHECKERED, .sideNaming = pieces_DRAUGHTS,
    .notation = notation_AN, .otherNotations = notations(notation_CHECKERS2), .firstIsBlack = false,
    .maxType = type_KING, .levels = 8, .depthOffset = 1, .transpositionTable = true};

inline constexpr GameSettings Cavalieri_all_assalto{
    .code = GAME_CODE(213), .key = L"cavalieri_all_assalto", .name = msg_GAME_CAVALIERI_ALL_ASSALTO,
    .group = group_RACE, .rows = 8, .cols = 8, .moveKind = kind_MOVE, .sideNaming = pieces_CHESS,
    .notation = notation_AN, .firstIsBlack = false, .minType = type_KNIGHT, .maxType = type_KNIGHT,
    .levels = 9, .depthOffset = 1};

inline constexpr GameSettings Chad{
    .code = GAME_CODE(289), .key = L"chad", .name = msg_GAME_CHAD, .group = group_CHESS, .rows = 12,
    .cols = 12, .moveKind = kind_MOVE, .sideNaming = pieces_CHESS, .markStyle = mark_CELL,
    .notation = notation_AN, .firstIsBlack = false, .minType = type_ROOK, .maxType = type_CHESS_KING,
    .levels = 6, .depthOffset = 1, .transpositionTable = true, .searchText = L"Chad_(chess_variant)",
    .articleName = L"Chad_(chess_variant)"};

inline constexpr GameSettings CrowdedCheckers{
    .code = GAME_CODE(280), .key = L"crowded_checkers", .name = msg_GAME_CHECKERS_CROWDED,
    .menuLabel = msg_GAME_SHORT_CHECKERS_CROWDED, .group = group_CHECKERS_LARGE, .rows = 10, .cols = 10,
    .sizes = {{{10, 10}}}, .moveKind = kind_MOVE, .boardKind = field_NUMBERED, .sideNaming = pieces_DRAUGHTS,
    .notation = notation_CHECKERS1, .maxType = type_KING, .levels = 9, .depthOffset = 1,
    .searchMode = search_BOOK, .transpositionTable = true};

inline constexpr GameSettings CatsDogs{
    .code = GAME_CODE(203), .key = L"catsdogs", .name = msg_GAME_CATSDOGS, .group = group_STALEMATE,
    .rows = 8, .cols = 8, .dimension = 4, .sideNaming = pieces_CATS_AND_DOGS, .levels = 7,
    .searchText = L"Cats and Dogs board game"};

inline constexpr GameSettings Checkers80Cells{
    .code = GAME_CODE(244), .key = L"cell_80_checkers", .name = msg_GAME_80_CHECKERS,
    .menuLabel = msg_GAME_SHORT_80_CHECKERS, .group = group_CHECKERS_LARGE, .rows = 10, .cols = 10,
    .sizes = {{{10, 10}}}, .moveKind = kind_MOVE, .boardKind = field_NUMBERED_ODD,
    .sideNaming = pieces_DRAUGHTS, .notation = notation_AN, .firstIsBlack = false, .maxType = type_KING,
    .levels = 12, .depthOffset = 1, .transpositionTable = true};

inline constexpr GameSettings Checkers80GiveAwayCells{
    .code = GAME_CODE(256), .key = L"poddavki", .name = msg_GAME_80_GIVEAWAY,
    .menuLabel = msg_GAME_SHORT_80_GIVEAWAY, .group = group_CHECKERS_GIVEAWAY, .rows = 10, .cols = 10,
    .sizes = {{{10, 10}}}, .moveKind = kind_MOVE, .boardKind = field_NUMBERED, .sideNaming = pieces_DRAUGHTS,
    .notation = notation_CHECKERS1, .firstIsBlack = false, .maxType = type_KING, .levels = 9,
    .depthOffset = 1, .transpositionTable = true};

inline constexpr GameSettings CrodaCheckers{
    .code = GAME_CODE(270), .key = L"croda", .name = msg_GAME_CRODA, .group = group_CHECKERS_NON_DIAG,
    .rows = 8, .cols = 8, .sizes = {{{8, 8}}}, .moveKind = kind_MOVE, .boardKind = field_CHECKERED,
    .sideNaming = pieces_DRAUGHTS, .notation = notation_AN, .firstIsBlack = false, .maxType = type_KING,
    .levels = 10, .depthOffset = 1, .transpositionTable = true};

inline constexpr GameSettings Chess{
    .code = GAME_CODE(1), .key = L"chess", .name = msg_GAME_CHESS, .group = group_CHESS, .rows = 8, .cols = 8,
    .sizes = {{{8, 8}}}, .moveKind = kind_MOVE, .boardKind = field_CHECKERED, .sideNaming = pieces_CHESS,
    .notation = notation_AN_TYPE_EQ, .otherNotations = notations(notation_CHESS), .firstIsBlack = false,
    .minType = type_PAWN, .maxType = type_CHESS_KING, .levels = 11, .depthOffset = 1,
    .searchMode = search_BOOK_OWN, .offersEngines = true, .engineLevels = 32, .openingBook = L"chess.xml",
    .articleName = L"Chess"};

inline constexpr GameSettings CzechCheckers{
    .code = GAME_CODE(272), .key = L"cz_checkers", .name = msg_GAME_CZECH_CHECKERS,
    .menuLabel = msg_GAME_SHORT_CZECH_CHECKERS, .group = group_CHECKERS, .rows = 8, .cols = 8,
    .sizes = {{{8, 8}}}, .moveKind = kind_MOVE, .boardKind = field_NUMBERED, .sideNaming = pieces_DRAUGHTS,
    .notation = notation_AN, .pdnType = PDN_GAME_TYPE(29), .maxType = type_KING, .levels = 9,
    .depthOffset = 1, .transpositionTable = true, .articleName = L"Czech_draughts"};

inline constexpr GameSettings Clobber{
    .code = GAME_CODE(204), .key = L"clobber", .name = msg_GAME_CLOBBER, .group = group_STALEMATE, .rows = 8,
    .cols = 8, .dimension = 4, .sizes = {{{4, 4}, {5, 5}, {6, 6}, {7, 7}, {8, 8}}}, .moveKind = kind_MOVE,
    .notation = notation_AN, .levels = 8, .depthOffset = 1, .searchText = L"game clobber",
    .articleName = L"clobber"};

inline constexpr GameSettings DameoCheckers{
    .code = GAME_CODE(278), .key = L"dameo", .name = msg_GAME_DAMEO, .group = group_CHECKERS_NON_DIAG,
    .rows = 8, .cols = 8, .sizes = {{{8, 8}}}, .moveKind = kind_MOVE, .boardKind = field_CHECKERED,
    .sideNaming = pieces_DRAUGHTS, .notation = notation_AN, .firstIsBlack = false, .maxType = type_KING,
    .levels = 8, .depthOffset = 1, .transpositionTable = true};

inline constexpr GameSettings DiagonalCheckers{
    .code = GAME_CODE(240), .key = L"diag_checkers", .name = msg_GAME_DG_CHECKERS,
    .menuLabel = msg_GAME_SHORT_DG_CHECKERS, .group = group_CHECKERS, .rows = 8, .cols = 8,
    .sizes = {{{8, 8}}}, .moveKind = kind_MOVE, .boardKind = field_NUMBERED, .sideNaming = pieces_DRAUGHTS,
    .notation = notation_AN, .firstIsBlack = false, .maxType = type_KING, .levels = 9, .depthOffset = 1,
    .transpositionTable = true};

inline constexpr GameSettings DiagonalCheckersGiveAway{
    .code = GAME_CODE(257), .key = L"poddavki", .name = msg_GAME_DG_GIVEAWAY,
    .menuLabel = msg_GAME_SHORT_DG_GIVEAWAY, .group = group_CHECKERS_GIVEAWAY, .rows = 8, .cols = 8,
    .sizes = {{{8, 8}}}, .moveKind = kind_MOVE, .boardKind = field_NUMBERED, .sideNaming = pieces_DRAUGHTS,
    .notation = notation_AN, .firstIsBlack = false, .maxType = type_KING, .levels = 11, .depthOffset = 2,
    .transpositionTable = true};

inline constexpr GameSettings FilipinoCheckers{
    .code = GAME_CODE(279), .key = L"filipino_checkers", .name = msg_GAME_FILIPINO_CHECKERS,
    .menuLabel = msg_GAME_SHORT_FILIPINO_CHECKERS, .group = group_CHECKERS, .rows = 8, .cols = 8,
    .sizes = {{{8, 8}}}, .moveKind = kind_MOVE, .boardKind = field_NUMBERED, .sideNaming = pieces_DRAUGHTS,
    .notation = notation_AN, .otherNotations = notations(notation_CHECKERS2), .firstIsBlack = false,
    .maxType = type_KING, .levels = 10, .depthOffset = 1, .transpositionTable = true};

inline constexpr GameSettings GermanCheckers{
    .code = GAME_CODE(265), .key = L"gr_checkers", .name = msg_GAME_GERMAN_CHECKERS,
    .menuLabel = msg_GAME_SHORT_GERMAN_CHECKERS, .group = group_CHECKERS, .rows = 8, .cols = 8,
    .sizes = {{{8, 8}}}, .moveKind = kind_MOVE, .boardKind = field_NUMBERED, .sideNaming = pieces_DRAUGHTS,
    .notation = notation_AN, .maxType = type_KING, .levels = 9, .depthOffset = 1, .transpositionTable = true};

inline constexpr GameSettings GermanGiveAwayCheckers{
    .code = GAME_CODE(266), .key = L"poddavki", .name = msg_GAME_GERMAN_CHECKERS_GIVEAWAY,
    .menuLabel = msg_GAME_SHORT_GERMAN_GIVEAWAY, .group = group_CHECKERS_GIVEAWAY, .rows = 8, .cols = 8,
    .sizes = {{{8, 8}}}, .moveKind = kind_MOVE, .boardKind = field_NUMBERED, .sideNaming = pieces_DRAUGHTS,
    .notation = notation_AN, .firstIsBlack = false, .maxType = type_KING, .levels = 11, .depthOffset = 2,
    .transpositionTable = true};

inline constexpr GameSettings Go{
    .code = GAME_CODE(80), .key = L"go", .name = msg_GAME_GO, .group = group_TERRITORY, .rows = 13,
    .cols = 13, .dimension = 4, .sizes = {{{7, 7}, {9, 9}, {11, 11}, {13, 13}, {15, 15}, {19, 19}}},
    .boardKind = field_LINES, .notation = notation_AN_NO_I, .levels = 9, .allowPass = true,
    .needsEngine = true, .searchText = L"go game", .articleName = L"Go_(game)"};

inline constexpr GameSettings Gomoku{
    .code = GAME_CODE(100), .key = L"gomoku", .name = msg_GAME_GOMOKU, .group = group_FIVE_IN_ROW, .rows = 15,
    .cols = 15, .sizes = {{{11, 11}, {13, 13}, {15, 15}, {19, 19}, {20, 20}}}, .boardKind = field_LINES,
    .notation = notation_AN, .levels = 12, .depthOffset = 3, .transpositionTable = true,
    .offersEngines = true, .subCode = 1, .articleName = L"Gomoku"};

inline constexpr GameSettings GrayBlue{
    .code = GAME_CODE(268), .key = L"bluegray", .name = msg_GAME_BLUEGRAY, .group = group_RACE, .rows = 9,
    .cols = 9, .sizes = {{{9, 9}}}, .moveKind = kind_MOVE, .boardKind = field_BLUE_AND_GRAY,
    .sideNaming = pieces_CHESS, .notation = notation_AN, .firstIsBlack = false, .minType = type_PAWN,
    .maxType = type_QUEEN, .levels = 8, .depthOffset = 1, .transpositionTable = true, .subCode = 1,
    .searchText = L"Blue and Gray Gamut of Games", .articleName = L"Blue_and_Gray_(board_game)"};

inline constexpr GameSettings Halma{
    .code = GAME_CODE(221), .key = L"halma", .name = msg_GAME_HALMA, .group = group_RACE, .rows = 8,
    .cols = 8, .sizes = {{{8, 8}, {10, 10}, {12, 12}, {14, 14}, {16, 16}}}, .moveKind = kind_MOVE,
    .markStyle = mark_CELL, .notation = notation_AN, .levels = 8, .depthOffset = 2, .subCode = 1,
    .searchText = L"halma", .articleName = L"halma"};

inline constexpr GameSettings Hexagon{
    .code = GAME_CODE(225), .key = L"hexxagon", .name = msg_GAME_HEXAGON, .group = group_OTHELLO,
    .dimension = 6, .hexFirstRow = 5, .hexLongestRow = 9, .moveKind = kind_MOVE, .boardKind = field_HEXAGONS,
    .levels = 6, .depthOffset = 1, .subCode = 12, .articleName = L"Ataxx"};

inline constexpr GameSettings HexDame{
    .code = GAME_CODE(253), .key = L"hexdame", .name = msg_GAME_HEXDAME, .group = group_CHECKERS_HEX,
    .dimension = 6, .hexFirstRow = 5, .hexLongestRow = 9, .moveKind = kind_MOVE, .boardKind = field_HEXAGONS,
    .sideNaming = pieces_DRAUGHTS, .notation = notation_HEX, .maxType = type_KING, .levels = 7,
    .depthOffset = 1, .articleName = L"Hexdame"};

inline constexpr GameSettings InternationalCheckers{
    .code = GAME_CODE(20), .key = L"in_checkers", .name = msg_GAME_IN_CHECKERS,
    .menuLabel = msg_GAME_SHORT_IN_CHECKERS, .group = group_CHECKERS_LARGE, .rows = 10, .cols = 10,
    .sizes = {{{10, 10}}}, .moveKind = kind_MOVE, .boardKind = field_NUMBERED, .sideNaming = pieces_DRAUGHTS,
    .notation = notation_CHECKERS1, .pdnType = PDN_GAME_TYPE(20), .firstIsBlack = false, .maxType = type_KING,
    .levels = 10, .depthOffset = 1, .searchMode = search_BOOK, .transpositionTable = true,
    .openingBook = L"international_checkers.xml", .articleName = L"International_draughts"};

inline constexpr GameSettings InternationalGiveAwayCheckers{
    .code = GAME_CODE(34), .key = L"poddavki", .name = msg_GAME_IN_CHECKERS_GIVEAWAY,
    .menuLabel = msg_GAME_SHORT_IN_GIVEAWAY, .group = group_CHECKERS_GIVEAWAY, .rows = 10, .cols = 10,
    .sizes = {{{10, 10}}}, .moveKind = kind_MOVE, .boardKind = field_NUMBERED, .sideNaming = pieces_DRAUGHTS,
    .notation = notation_CHECKERS1, .firstIsBlack = false, .maxType = type_KING, .levels = 9,
    .depthOffset = 1, .transpositionTable = true};

inline constexpr GameSettings Isola{
    .code = GAME_CODE(298), .key = L"isola", .name = msg_GAME_ISOLA, .group = group_STALEMATE, .rows = 7,
    .cols = 7, .sizes = {{{7, 7}, {8, 6}}}, .moveKind = kind_MOVE, .markStyle = mark_TINY,
    .notation = notation_AN, .levels = 8, .articleName = L"Isola_(board_game)"};

inline constexpr GameSettings ItalianCheckers{
    .code = GAME_CODE(22), .key = L"it_checkers", .name = msg_GAME_IT_CHECKERS,
    .menuLabel = msg_GAME_SHORT_IT_CHECKERS, .group = group_CHECKERS, .rows = 8, .cols = 8,
    .sizes = {{{8, 8}}}, .moveKind = kind_MOVE, .boardKind = field_NUMBERED, .sideNaming = pieces_DRAUGHTS,
    .notation = notation_AN, .pdnType = PDN_GAME_TYPE(22), .firstIsBlack = false, .maxType = type_KING,
    .levels = 14, .transpositionTable = true, .offersEngines = true};

inline constexpr GameSettings Entropy{
    .code = GAME_CODE(201), .key = L"entropy", .name = msg_GAME_ENTROPY, .rows = 5, .cols = 5,
    .moveKind = kind_MOVE, .notation = notation_AN, .levels = 5, .articleName = L"Entropy_(1994_board_game)"};

inline constexpr GameSettings KnightTour{
    .code = GAME_CODE(291), .key = L"knight_tour", .name = msg_GAME_KNIGHT_TOUR, .group = group_PUZZLES,
    .rows = 6, .cols = 6, .sizes = {{{5, 5}, {6, 6}, {7, 7}, {8, 8}}}, .moveKind = kind_MOVE,
    .sideNaming = pieces_CHESS, .markStyle = mark_NUMBER, .notation = notation_AN, .ownAdvice = true,
    .onePlayer = true, .puzzle = true, .offersSetup = false, .articleName = L"Knight's_tour"};

inline constexpr GameSettings Loa{
    .code = GAME_CODE(54), .key = L"loa", .name = msg_GAME_LOA, .rows = 8, .cols = 8,
    .sizes = {{{7, 7}, {8, 8}}}, .moveKind = kind_MOVE, .notation = notation_AN, .levels = 8,
    .depthOffset = 1, .transpositionTable = true, .articleName = L"Lines_of_Action"};

inline constexpr GameSettings Musketeers{
    .code = GAME_CODE(212), .key = L"musketeers", .name = msg_GAME_MUSKETEERS, .group = group_UNEQUAL_FORCE,
    .rows = 5, .cols = 5, .dimension = 4, .moveKind = kind_MOVE, .sideNaming = pieces_MUSKETEERS,
    .notation = notation_AN, .levels = 10, .transpositionTable = true, .searchText = L"3 musketeers gamut",
    .articleName = L"Three_Musketeers_(game)"};

inline constexpr GameSettings KPente{
    .code = GAME_CODE(103), .key = L"krpente", .name = msg_GAME_KERYO_PENTE, .group = group_FIVE_IN_ROW,
    .rows = 15, .cols = 15, .sizes = {{{11, 11}, {13, 13}, {15, 15}, {19, 19}}}, .boardKind = field_LINES,
    .notation = notation_AN, .otherNotations = notations(notation_U2R2), .firstIsBlack = false, .levels = 7,
    .depthOffset = 3, .transpositionTable = true, .subCode = 1};

inline constexpr GameSettings Neutron{
    .code = GAME_CODE(297), .key = L"neutron", .name = msg_GAME_NEUTRON, .group = group_RACE, .rows = 5,
    .cols = 5, .sizes = {{{5, 5}, {7, 7}}}, .moveKind = kind_MOVE, .notation = notation_AN,
    .firstIsBlack = false, .levels = 9, .depthOffset = 1, .subCode = 12, .searchText = L"neutron game",
    .articleName = L"Neutron_(game)"};

inline constexpr GameSettings NineMenMorris{
    .code = GAME_CODE(285), .key = L"nine_men_morris", .name = msg_GAME_NINE_MEN_MORRIS,
    .group = group_ARRANGE, .rows = 7, .cols = 7, .sizes = {{{7, 7}}}, .boardKind = field_NINE_MEN,
    .notation = notation_AN, .firstIsBlack = false, .levels = 9, .depthOffset = 1,
    .articleName = L"Nine_Men%27s_Morris"};

inline constexpr GameSettings TwleveMenMorris{
    .code = GAME_CODE(286), .key = L"nine_men_morris", .name = msg_GAME_TWELVE_MEN_MORRIS,
    .group = group_ARRANGE, .rows = 7, .cols = 7, .sizes = {{{7, 7}}}, .boardKind = field_TWELVE_MEN,
    .notation = notation_AN, .firstIsBlack = false, .levels = 9, .depthOffset = 1,
    .articleName = L"Nine_Men%27s_Morris"};

inline constexpr GameSettings Mine{
    .code = GAME_CODE(248), .key = L"mine", .name = msg_GAME_MINE, .group = group_PUZZLES, .rows = 8,
    .cols = 8, .sizes = {{{8, 8}, {9, 9}, {10, 10}, {11, 11}}}, .markStyle = mark_NUMBER,
    .notation = notation_AN, .levels = 4, .level = 0, .onePlayer = true, .puzzle = true, .offersSetup = false,
    .subCode = 64, .articleName = L"Minesweeper"};

inline constexpr GameSettings Puzzle15{
    .code = GAME_CODE(247), .key = L"puzzle_15", .name = msg_GAME_PUZZLE_15, .group = group_PUZZLES,
    .rows = 4, .cols = 4, .dimension = 4, .sizes = {{{3, 3}, {4, 4}}}, .moveKind = kind_MOVE,
    .onePlayer = true, .puzzle = true, .offersSetup = false, .articleName = L"15_puzzle"};

inline constexpr GameSettings NorthCheckers{
    .code = GAME_CODE(274), .key = L"north_checkers", .name = msg_GAME_NORTH_CHECKERS,
    .menuLabel = msg_GAME_SHORT_NORTH_CHECKERS, .group = group_CHECKERS, .rows = 8, .cols = 8,
    .sizes = {{{8, 8}}}, .moveKind = kind_MOVE, .boardKind = field_NUMBERED, .sideNaming = pieces_DRAUGHTS,
    .notation = notation_AN, .firstIsBlack = false, .maxType = type_KING, .levels = 9, .depthOffset = 1,
    .transpositionTable = true};

inline constexpr GameSettings Pente{
    .code = GAME_CODE(102), .key = L"pente", .name = msg_GAME_PENTE, .group = group_FIVE_IN_ROW, .rows = 19,
    .cols = 19, .sizes = {{{11, 11}, {13, 13}, {15, 15}, {19, 19}}}, .boardKind = field_POINTS,
    .notation = notation_AN, .otherNotations = notations(notation_U2R2), .firstIsBlack = false, .levels = 9,
    .depthOffset = 2, .searchMode = search_BOOK, .transpositionTable = true, .moveStatistics = true,
    .subCode = 1, .openingBook = L"pente.xml", .articleName = L"Pente"};

inline constexpr GameSettings Othello{
    .code = GAME_CODE(50), .key = L"othello", .name = msg_GAME_OTHELLO, .group = group_OTHELLO, .rows = 8,
    .cols = 8, .sizes = {{{8, 8}}}, .markStyle = mark_HALF, .notation = notation_AN, .levels = 11,
    .depthOffset = 1, .transpositionTable = true, .articleName = L"othello_(board_game)"};

inline constexpr GameSettings OssetianCheckers{
    .code = GAME_CODE(271), .key = L"ossetian_checkers", .name = msg_GAME_OSSETIAN_CHECKERS,
    .menuLabel = msg_GAME_SHORT_OSSETIAN_CHECKERS, .group = group_CHECKERS_NON_DIAG, .rows = 8, .cols = 8,
    .dimension = 4, .sizes = {{{8, 8}}}, .moveKind = kind_MOVE, .boardKind = field_CHECKERED,
    .sideNaming = pieces_DRAUGHTS, .notation = notation_AN, .maxType = type_KING, .levels = 8,
    .depthOffset = 1, .transpositionTable = true};

inline constexpr GameSettings OthelloReverse{
    .code = GAME_CODE(51), .key = L"reverse_othello", .name = msg_GAME_ANTI_OTHELLO, .group = group_OTHELLO,
    .rows = 8, .cols = 8, .markStyle = mark_HALF, .notation = notation_AN, .levels = 11, .depthOffset = 1,
    .transpositionTable = true};

inline constexpr GameSettings PoolCheckers{
    .code = GAME_CODE(30), .key = L"pool", .name = msg_GAME_POOL_CHECKERS,
    .menuLabel = msg_GAME_SHORT_POOL_CHECKERS, .group = group_CHECKERS, .rows = 8, .cols = 8,
    .sizes = {{{8, 8}}}, .moveKind = kind_MOVE, .boardKind = field_NUMBERED, .sideNaming = pieces_DRAUGHTS,
    .notation = notation_AN, .pdnType = PDN_GAME_TYPE(23), .maxType = type_KING, .levels = 10,
    .depthOffset = 1, .searchMode = search_BOOK, .transpositionTable = true, .openingBook = L"pool.xml",
    .articleName = L"Pool_checkers"};

inline constexpr GameSettings PoolCheckersGiveAway{
    .code = GAME_CODE(35), .key = L"poddavki", .name = msg_GAME_POOL_CHECKERS_GIVEAWAY,
    .menuLabel = msg_GAME_SHORT_POOL_GIVEAWAY, .group = group_CHECKERS_GIVEAWAY, .rows = 8, .cols = 8,
    .sizes = {{{8, 8}}}, .moveKind = kind_MOVE, .boardKind = field_NUMBERED, .sideNaming = pieces_DRAUGHTS,
    .notation = notation_AN, .firstIsBlack = false, .maxType = type_KING, .levels = 11, .depthOffset = 2,
    .transpositionTable = true};

inline constexpr GameSettings PortugueseCheckers{
    .code = GAME_CODE(28), .key = L"pr_checkers", .name = msg_GAME_PR_CHECKERS,
    .menuLabel = msg_GAME_SHORT_PR_CHECKERS, .group = group_CHECKERS, .rows = 8, .cols = 8,
    .sizes = {{{8, 8}}}, .moveKind = kind_MOVE, .boardKind = field_CHECKERED, .sideNaming = pieces_DRAUGHTS,
    .notation = notation_AN, .pdnType = PDN_GAME_TYPE(28), .firstIsBlack = false, .maxType = type_KING,
    .levels = 10, .depthOffset = 1, .transpositionTable = true};

inline constexpr GameSettings PortugueseGiveAwayCheckers{
    .code = GAME_CODE(40), .key = L"poddavki", .name = msg_GAME_PR_CHECKERS_GIVEAWAY,
    .menuLabel = msg_GAME_SHORT_PR_GIVEAWAY, .group = group_CHECKERS_GIVEAWAY, .rows = 8, .cols = 8,
    .sizes = {{{8, 8}}}, .moveKind = kind_MOVE, .boardKind = field_CHECKERED, .sideNaming = pieces_DRAUGHTS,
    .notation = notation_AN, .firstIsBlack = false, .maxType = type_KING, .levels = 11, .depthOffset = 2,
    .transpositionTable = true};

inline constexpr GameSettings PskovCheckers{
    .code = GAME_CODE(255), .key = L"pskovcheckers", .name = msg_GAME_PSKOV_CHECKERS,
    .group = group_CHECKERS_HEX, .dimension = 6, .hexFirstRow = 5, .hexLongestRow = 9, .moveKind = kind_MOVE,
    .boardKind = field_HEXAGONS, .sideNaming = pieces_DRAUGHTS, .notation = notation_HEX,
    .maxType = type_KING, .levels = 7, .depthOffset = 1};

inline constexpr GameSettings QuadWrangle{
    .code = GAME_CODE(210), .key = L"quadwrangle", .name = msg_GAME_QUADWRANGLE, .group = group_OTHELLO,
    .rows = 7, .cols = 7, .sizes = {{{7, 7}}}, .moveKind = kind_MOVE, .notation = notation_AN, .levels = 7,
    .depthOffset = 1, .subCode = 28, .articleName = L"Ataxx"};

inline constexpr GameSettings Renju{
    .code = GAME_CODE(101), .key = L"renju", .name = msg_GAME_RENJU, .group = group_FIVE_IN_ROW, .rows = 15,
    .cols = 15, .sizes = {{{11, 11}, {13, 13}, {15, 15}}}, .boardKind = field_LINES, .notation = notation_AN,
    .levels = 10, .depthOffset = 3, .searchMode = search_BOOK, .transpositionTable = true,
    .offersEngines = true, .articleName = L"Renju"};

inline constexpr GameSettings RussianCheckers{
    .code = GAME_CODE(25), .key = L"rs_checkers", .name = msg_GAME_RS_CHECKERS,
    .menuLabel = msg_GAME_SHORT_RS_CHECKERS, .group = group_CHECKERS, .rows = 8, .cols = 8,
    .sizes = {{{8, 8}}}, .moveKind = kind_MOVE, .boardKind = field_NUMBERED, .sideNaming = pieces_DRAUGHTS,
    .notation = notation_AN, .pdnType = PDN_GAME_TYPE(25), .firstIsBlack = false, .maxType = type_KING,
    .levels = 11, .depthOffset = 2, .searchMode = search_BOOK, .transpositionTable = true,
    .offersEngines = true, .openingBook = L"russian_checkers.xml", .articleName = L"Russian_draughts"};

inline constexpr GameSettings RussianGiveAwayCheckers{
    .code = GAME_CODE(31), .key = L"poddavki", .name = msg_GAME_RS_GIVE_AWAY,
    .menuLabel = msg_GAME_SHORT_RS_GIVE_AWAY, .group = group_CHECKERS_GIVEAWAY, .rows = 8, .cols = 8,
    .sizes = {{{8, 8}}}, .moveKind = kind_MOVE, .boardKind = field_NUMBERED, .sideNaming = pieces_DRAUGHTS,
    .notation = notation_AN, .firstIsBlack = false, .maxType = type_KING, .levels = 11, .depthOffset = 2,
    .searchMode = search_BOOK, .transpositionTable = true, .offersEngines = true,
    .openingBook = L"russian_giveaway.xml", .articleName = L"Poddavki"};

inline constexpr GameSettings Russian2StepCheckers{
    .code = GAME_CODE(276), .key = L"rs_checkers_2step", .name = msg_GAME_RUSSIAN_2STEP_CHECKERS,
    .menuLabel = msg_GAME_SHORT_RS_2STEP_CHECKERS, .group = group_CHECKERS_2STEP, .rows = 8, .cols = 8,
    .sizes = {{{8, 8}}}, .moveKind = kind_MOVE, .boardKind = field_NUMBERED, .sideNaming = pieces_DRAUGHTS,
    .notation = notation_AN, .firstIsBlack = false, .maxType = type_KING, .levels = 9, .depthOffset = 1,
    .searchMode = search_BOOK, .transpositionTable = true, .openingBook = L"doublemove_russian_checkers.xml"};

inline constexpr GameSettings RussianTowerCheckers{
    .code = GAME_CODE(299), .key = L"rs_checkers_towers", .name = msg_GAME_RUSSIAN_TOWER_CHECKERS,
    .menuLabel = msg_GAME_SHORT_RS_TOWER_CHECKERS, .group = group_CHECKERS_TOWER, .rows = 8, .cols = 8,
    .sizes = {{{8, 8}}}, .moveKind = kind_MOVE, .boardKind = field_NUMBERED, .sideNaming = pieces_TOWERS,
    .notation = notation_AN, .firstIsBlack = false, .maxType = type_KING, .levels = 10, .depthOffset = 1,
    .articleName = L"Bashni"};

inline constexpr GameSettings BrazilianTowerCheckers{
    .code = GAME_CODE(300), .key = L"br_checkers_towers", .name = msg_GAME_BR_CHECKERS_TOWER,
    .menuLabel = msg_GAME_SHORT_BR_TOWER, .group = group_CHECKERS_TOWER, .rows = 8, .cols = 8,
    .sizes = {{{8, 8}}}, .moveKind = kind_MOVE, .boardKind = field_NUMBERED, .sideNaming = pieces_TOWERS,
    .notation = notation_AN, .firstIsBlack = false, .maxType = type_KING, .levels = 9, .depthOffset = 1};

inline constexpr GameSettings Sokoban{
    .code = GAME_CODE(263), .key = L"sokoban", .name = msg_GAME_SOKOBAN, .group = group_PUZZLES, .rows = 4,
    .cols = 4, .dimension = 4, .moveKind = kind_MOVE, .sideNaming = pieces_SOKOBAN, .markStyle = mark_ROUND,
    .notation = notation_AN, .onePlayer = true, .puzzle = true, .offersSetup = false,
    .articleName = L"Sokoban"};

inline constexpr GameSettings SpanishCheckers{
    .code = GAME_CODE(24), .key = L"sp_checkers", .name = msg_GAME_SP_CHECKERS,
    .menuLabel = msg_GAME_SHORT_SP_CHECKERS, .group = group_CHECKERS, .rows = 8, .cols = 8,
    .sizes = {{{8, 8}}}, .moveKind = kind_MOVE, .boardKind = field_NUMBERED_ODD,
    .sideNaming = pieces_DRAUGHTS, .notation = notation_AN, .pdnType = PDN_GAME_TYPE(24),
    .firstIsBlack = false, .maxType = type_KING, .levels = 9, .depthOffset = 1, .transpositionTable = true};

inline constexpr GameSettings SpanishGiveAwayCheckers{
    .code = GAME_CODE(39), .key = L"poddavki", .name = msg_GAME_SP_CHECKERS_GIVEAWAY,
    .menuLabel = msg_GAME_SHORT_SP_GIVEAWAY, .group = group_CHECKERS_GIVEAWAY, .rows = 8, .cols = 8,
    .sizes = {{{8, 8}}}, .moveKind = kind_MOVE, .boardKind = field_CHECKERED, .sideNaming = pieces_DRAUGHTS,
    .notation = notation_AN, .firstIsBlack = false, .maxType = type_KING, .levels = 11, .depthOffset = 2,
    .transpositionTable = true};

inline constexpr GameSettings SparseCheckers{
    .code = GAME_CODE(282), .key = L"sparse_checkers", .name = msg_GAME_SPARSE_CHECKERS,
    .menuLabel = msg_GAME_SHORT_SPARSE_CHECKERS, .group = group_CHECKERS_LARGE, .rows = 10, .cols = 10,
    .sizes = {{{10, 10}}}, .moveKind = kind_MOVE, .boardKind = field_NUMBERED, .sideNaming = pieces_DRAUGHTS,
    .notation = notation_CHECKERS1, .firstIsBlack = false, .maxType = type_KING, .levels = 9,
    .depthOffset = 1, .searchMode = search_BOOK, .transpositionTable = true};

inline constexpr GameSettings SriLankaCheckers{
    .code = GAME_CODE(58), .key = L"sri_lanka_checkers", .name = msg_GAME_SRILANKA_CHECKERS,
    .menuLabel = msg_GAME_SHORT_SRILANKA_CHECKERS, .group = group_CHECKERS_LARGE, .rows = 12, .cols = 12,
    .sizes = {{{12, 12}}}, .moveKind = kind_MOVE, .boardKind = field_CHECKERED, .sideNaming = pieces_DRAUGHTS,
    .notation = notation_AN, .firstIsBlack = false, .maxType = type_KING, .levels = 8, .depthOffset = 1,
    .transpositionTable = true};

inline constexpr GameSettings Shogi{
    .code = GAME_CODE(2), .key = L"shogi", .name = msg_GAME_SHOGI, .group = group_CHESS, .rows = 9, .cols = 9,
    .sizes = {{{9, 9}}}, .moveKind = kind_MOVE, .boardKind = field_SHOGI, .sideNaming = pieces_SHOGI,
    .notation = notation_SHOGI, .otherNotations = notations(notation_SHOGI_MY, notation_SHOGI1, notation_AN),
    .minType = type_SHOGI_KING, .maxType = type_PROMOTED_KNIGHT, .levels = 7, .depthOffset = 1,
    .searchMode = search_BOOK_OWN, .transpositionTable = true, .offersEngines = true, .engineLevels = 14,
    .openingBook = L"shogi.xml", .articleName = L"Shogi"};

inline constexpr GameSettings Stack4{
    .code = GAME_CODE(120), .key = L"stack4", .name = msg_GAME_STACK4, .group = group_FOUR_IN_ROW, .rows = 9,
    .cols = 9, .sizes = {{{7, 6}, {7, 7}, {8, 7}, {8, 8}, {9, 7}, {9, 9}, {10, 7}, {10, 8}, {10, 10}}},
    .notation = notation_AN, .levels = 10, .offersEngines = true, .searchText = L"connect 4,stack 4",
    .articleName = L"Connect_Four"};

inline constexpr GameSettings Sudoku{
    .code = GAME_CODE(250), .key = L"sudoku", .name = msg_GAME_SUDOKU, .group = group_PUZZLES, .rows = 9,
    .cols = 9, .boardKind = field_SUDOKU, .markStyle = mark_NUMBER, .levels = 6, .onePlayer = true,
    .puzzle = true, .offersSetup = false, .articleName = L"Sudoku"};

inline constexpr GameSettings Tablut{
    .code = GAME_CODE(223), .key = L"tablut", .name = msg_GAME_TABLUT, .group = group_TAFL, .rows = 9,
    .cols = 9, .dimension = 4, .moveKind = kind_MOVE, .sideNaming = pieces_CHESS, .markStyle = mark_CELL,
    .notation = notation_AN, .firstIsBlack = false, .mirrorRows = true, .mirrorCols = true, .transpose = true,
    .minType = type_PAWN, .maxType = type_CHESS_KING, .levels = 7, .depthOffset = 1,
    .searchMode = search_BOOK, .transpositionTable = true, .openingBook = L"tablut.xml",
    .articleName = L"Tafl_games"};

inline constexpr GameSettings Brandub{
    .code = GAME_CODE(302), .key = L"brandub", .name = msg_GAME_BRANDUB, .group = group_TAFL, .rows = 7,
    .cols = 7, .dimension = 4, .moveKind = kind_MOVE, .sideNaming = pieces_CHESS, .markStyle = mark_CELL,
    .notation = notation_AN, .firstIsBlack = false, .mirrorRows = true, .mirrorCols = true, .transpose = true,
    .minType = type_PAWN, .maxType = type_CHESS_KING, .levels = 7, .depthOffset = 1,
    .searchMode = search_BOOK, .transpositionTable = true, .openingBook = L"brandub.xml",
    .articleName = L"Tafl_games"};

inline constexpr GameSettings ArdRi{
    .code = GAME_CODE(303), .key = L"ardri", .name = msg_GAME_ARDRI, .group = group_TAFL, .rows = 7,
    .cols = 7, .dimension = 4, .moveKind = kind_MOVE, .sideNaming = pieces_CHESS, .markStyle = mark_CELL,
    .notation = notation_AN, .firstIsBlack = false, .mirrorRows = true, .mirrorCols = true, .transpose = true,
    .minType = type_PAWN, .maxType = type_CHESS_KING, .levels = 8, .depthOffset = 1,
    .searchMode = search_BOOK, .transpositionTable = true, .articleName = L"Tafl_games"};

inline constexpr GameSettings Tawlbwrdd{
    .code = GAME_CODE(304), .key = L"tawlbwrdd", .name = msg_GAME_TAWLBWRDD, .group = group_TAFL, .rows = 11,
    .cols = 11, .dimension = 4, .sizes = {{{9, 9}, {11, 11}}}, .moveKind = kind_MOVE,
    .sideNaming = pieces_CHESS, .markStyle = mark_CELL, .notation = notation_AN, .firstIsBlack = false,
    .mirrorRows = true, .mirrorCols = true, .transpose = true, .minType = type_PAWN,
    .maxType = type_CHESS_KING, .levels = 6, .depthOffset = 1, .searchMode = search_BOOK,
    .transpositionTable = true, .articleName = L"Tafl_games"};

inline constexpr GameSettings Hnefatafl{
    .code = GAME_CODE(305), .key = L"hnefatafl", .name = msg_GAME_HNEFATAFL, .group = group_TAFL, .rows = 11,
    .cols = 11, .dimension = 4, .sizes = {{{9, 9}, {11, 11}}}, .moveKind = kind_MOVE,
    .sideNaming = pieces_CHESS, .markStyle = mark_CELL, .notation = notation_AN, .firstIsBlack = false,
    .mirrorRows = true, .mirrorCols = true, .transpose = true, .minType = type_PAWN,
    .maxType = type_CHESS_KING, .levels = 6, .depthOffset = 1, .searchMode = search_BOOK,
    .transpositionTable = true, .articleName = L"Tafl_games"};

inline constexpr GameSettings ThaiCheckers{
    .code = GAME_CODE(239), .key = L"thai_checkers", .name = msg_GAME_TH_CHECKERS,
    .menuLabel = msg_GAME_SHORT_TH_CHECKERS, .group = group_CHECKERS, .rows = 8, .cols = 8,
    .sizes = {{{8, 8}}}, .moveKind = kind_MOVE, .boardKind = field_CHECKERED, .sideNaming = pieces_DRAUGHTS,
    .notation = notation_AN, .otherNotations = notations(notation_CHECKERS2), .pdnType = PDN_GAME_TYPE(31),
    .maxType = type_KING, .levels = 10, .depthOffset = 1, .transpositionTable = true};

inline constexpr GameSettings Troll{
    .code = GAME_CODE(206), .key = L"troll", .name = msg_GAME_TROLL, .group = group_OTHELLO, .rows = 8,
    .cols = 8, .sizes = {{{8, 8}}}, .notation = notation_AN, .levels = 8, .transpositionTable = true};

inline constexpr GameSettings TurkishCheckers{
    .code = GAME_CODE(32), .key = L"turkish_checkers", .name = msg_GAME_TR_CHECKERS,
    .menuLabel = msg_GAME_SHORT_TR_CHECKERS, .group = group_CHECKERS_NON_DIAG, .rows = 8, .cols = 8,
    .dimension = 4, .sizes = {{{8, 8}}}, .moveKind = kind_MOVE, .boardKind = field_CHECKERED,
    .sideNaming = pieces_DRAUGHTS, .notation = notation_AN, .pdnType = PDN_GAME_TYPE(30),
    .firstIsBlack = false, .maxType = type_KING, .levels = 11, .depthOffset = 1, .transpositionTable = true,
    .articleName = L"Turkish_draughts"};

inline constexpr GameSettings Zonesh{
    .code = GAME_CODE(209), .key = L"zonesh", .name = msg_GAME_ZONESH, .group = group_RACE, .rows = 6,
    .cols = 6, .moveKind = kind_MOVE, .markStyle = mark_TINY, .levels = 11, .depthOffset = 1};

inline constexpr GameSettings Xiangqi{
    .code = GAME_CODE(245), .key = L"xiangqi", .name = msg_GAME_XIANGQI, .group = group_CHESS, .rows = 10,
    .cols = 9, .sizes = {{{10, 9}}}, .moveKind = kind_MOVE, .boardKind = field_XIANGQI,
    .sideNaming = pieces_XIANGQI, .notation = notation_AN, .firstIsBlack = false, .minType = type_XQ_PAWN,
    .maxType = type_XQ_KING, .levels = 8, .searchMode = search_BOOK_OWN, .transpositionTable = true,
    .offersEngines = true, .openingBook = L"xiangqi.xml", .articleName = L"Xiangqi"};

inline constexpr GameSettings Camelot{
    .code = GAME_CODE(292), .key = L"camelot", .name = msg_GAME_CAMELOT, .group = group_CAMELOT, .rows = 16,
    .cols = 12, .sizes = {{{16, 12}}}, .moveKind = kind_MOVE, .sideNaming = pieces_CHESS,
    .markStyle = mark_CELL, .notation = notation_AN, .firstIsBlack = false, .minType = type_PAWN,
    .maxType = type_KNIGHT, .levels = 5, .depthOffset = 1, .transpositionTable = true,
    .articleName = L"Camelot_(board_game)"};

inline constexpr GameSettings Cam{
    .code = GAME_CODE(293), .key = L"camelot", .name = msg_GAME_CAM, .group = group_CAMELOT, .rows = 13,
    .cols = 7, .sizes = {{{13, 7}}}, .moveKind = kind_MOVE, .sideNaming = pieces_CHESS,
    .markStyle = mark_CELL, .notation = notation_AN, .firstIsBlack = false, .minType = type_PAWN,
    .maxType = type_KNIGHT, .levels = 7, .depthOffset = 1, .transpositionTable = true,
    .articleName = L"Camelot_(board_game)"};

inline constexpr GameSettings Camette{
    .code = GAME_CODE(295), .key = L"camelot", .name = msg_GAME_CAMETTE, .group = group_CAMELOT, .rows = 7,
    .cols = 5, .sizes = {{{7, 5}}}, .moveKind = kind_MOVE, .sideNaming = pieces_CHESS, .markStyle = mark_CELL,
    .notation = notation_AN, .firstIsBlack = false, .minType = type_PAWN, .maxType = type_KNIGHT, .levels = 8,
    .depthOffset = 1, .transpositionTable = true, .articleName = L"Camelot_(board_game)"};

inline constexpr GameSettings Chivalry{
    .code = GAME_CODE(294), .key = L"camelot", .name = msg_GAME_CHIVALRY, .group = group_CAMELOT, .rows = 16,
    .cols = 14, .sizes = {{{16, 14}}}, .moveKind = kind_MOVE, .sideNaming = pieces_CHESS,
    .markStyle = mark_CELL, .notation = notation_AN, .firstIsBlack = false, .minType = type_PAWN,
    .maxType = type_KNIGHT, .levels = 6, .depthOffset = 1, .transpositionTable = true,
    .articleName = L"Camelot_(board_game)"};

// Games outside the list.

inline constexpr GameSettings ItalianGiveAwayCheckers{
    .code = GAME_CODE(36), .key = L"poddavki", .name = msg_GAME_IT_CHECKERS,
    .menuLabel = msg_GAME_SHORT_IT_CHECKERS, .group = group_CHECKERS, .rows = 8, .cols = 8,
    .sizes = {{{8, 8}}}, .moveKind = kind_MOVE, .boardKind = field_NUMBERED, .sideNaming = pieces_DRAUGHTS,
    .notation = notation_AN, .maxType = type_KING, .levels = 11, .depthOffset = 2,
    .transpositionTable = true};

inline constexpr GameSettings ThaiGiveAwayCheckers{
    .code = GAME_CODE(258), .key = L"poddavki", .name = msg_GAME_TH_CHECKERS,
    .menuLabel = msg_GAME_SHORT_TH_CHECKERS, .group = group_CHECKERS, .rows = 8, .cols = 8,
    .sizes = {{{8, 8}}}, .moveKind = kind_MOVE, .boardKind = field_NUMBERED, .sideNaming = pieces_DRAUGHTS,
    .notation = notation_AN, .maxType = type_KING, .levels = 9, .depthOffset = 1, .transpositionTable = true};

inline constexpr GameSettings FrisianCheckers{
    .code = GAME_CODE(273), .key = L"frisian_checkers", .name = msg_GAME_FRISIAN_CHECKERS,
    .menuLabel = msg_GAME_SHORT_FRISIAN_CHECKERS, .group = group_CHECKERS_LARGE, .rows = 10, .cols = 10,
    .sizes = {{{10, 10}}}, .moveKind = kind_MOVE, .boardKind = field_NUMBERED, .sideNaming = pieces_DRAUGHTS,
    .notation = notation_AN, .pdnType = PDN_GAME_TYPE(40), .firstIsBlack = false, .maxType = type_KING,
    .levels = 9, .depthOffset = 1, .transpositionTable = true};

inline constexpr GameSettings HarzdameCheckers{
    .code = GAME_CODE(275), .key = L"harsdame", .name = msg_GAME_HARZDAME,
    .menuLabel = msg_GAME_SHORT_HARZDAME, .group = group_CHECKERS_NON_DIAG, .rows = 8, .cols = 8,
    .dimension = 4, .sizes = {{{8, 8}}}, .moveKind = kind_MOVE, .boardKind = field_CHECKERED,
    .sideNaming = pieces_DRAUGHTS, .notation = notation_AN, .maxType = type_KING, .levels = 8,
    .depthOffset = 1, .transpositionTable = true};

inline constexpr GameSettings GothicCheckers{
    .code = GAME_CODE(281), .key = L"gothic_checkers", .name = msg_GAME_GOTHIC_CHECKERS,
    .menuLabel = msg_GAME_SHORT_GOTHIC_CHECKERS, .group = group_CHECKERS_NON_DIAG, .rows = 8, .cols = 8,
    .sizes = {{{8, 8}}}, .moveKind = kind_MOVE, .boardKind = field_CHECKERED, .sideNaming = pieces_DRAUGHTS,
    .notation = notation_AN, .firstIsBlack = false, .maxType = type_KING, .levels = 8, .depthOffset = 1,
    .transpositionTable = true};

inline constexpr GameSettings KruznoCheckers{
    .code = GAME_CODE(254), .key = L"kruzno", .name = msg_GAME_KRUZNO, .menuLabel = msg_GAME_SHORT_KRUZNO,
    .group = group_CHECKERS_HEX, .dimension = 6, .hexFirstRow = 6, .hexLongestRow = 11, .moveKind = kind_MOVE,
    .boardKind = field_HEXAGONS, .sideNaming = pieces_DRAUGHTS, .markStyle = mark_HALF,
    .notation = notation_HEX, .maxType = type_KING, .levels = 7, .depthOffset = 1};

inline constexpr GameSettings CanadaGiveAwayCheckers{
    .code = GAME_CODE(37), .key = L"poddavki", .name = msg_GAME_CN_CHECKERS_GIVEAWAY,
    .menuLabel = msg_GAME_SHORT_CN_GIVEAWAY, .group = group_CHECKERS_GIVEAWAY, .rows = 12, .cols = 12,
    .sizes = {{{12, 12}}}, .moveKind = kind_MOVE, .boardKind = field_CHECKERED, .sideNaming = pieces_DRAUGHTS,
    .notation = notation_AN, .firstIsBlack = false, .maxType = type_KING, .levels = 8, .depthOffset = 1,
    .transpositionTable = true};

inline constexpr GameSettings MacBeth{
    .code = GAME_CODE(238), .key = L"macbeth", .name = msg_GAME_MACBETH, .group = group_OTHELLO,
    .dimension = 6, .hexFirstRow = 6, .hexLongestRow = 11, .boardKind = field_HEXAGONS,
    .markStyle = mark_HALF, .notation = notation_AN, .levels = 9};

inline constexpr GameSettings Foa{
    .code = GAME_CODE(264), .key = L"foa", .name = msg_GAME_FOA, .rows = 8, .cols = 8, .moveKind = kind_MOVE,
    .sideNaming = pieces_ACTION, .notation = notation_AN, .minType = type_KING, .maxType = type_SHOGI_KING,
    .levels = 5};

inline constexpr GameSettings Backgammon{
    .code = GAME_CODE(227), .key = L"backgammon", .name = msg_GAME_BACKGAMMON, .group = group_RACE,
    .rows = 15, .cols = 15, .moveKind = kind_MOVE, .boardKind = field_BACKGAMMON,
    .notation = notation_BACKGAMMON, .levels = 1, .level = 0, .depthOffset = 1};

inline constexpr GameSettings Narde{
    .code = GAME_CODE(228), .key = L"narde", .name = msg_GAME_NARD, .group = group_RACE, .rows = 15,
    .cols = 15, .moveKind = kind_MOVE, .boardKind = field_BACKGAMMON, .notation = notation_BACKGAMMON,
    .levels = 1, .level = 0, .depthOffset = 1};

inline constexpr GameSettings Papillon{
    .code = GAME_CODE(307), .key = L"papillon", .name = msg_GAME_PAPILLON, .group = group_TAFL, .rows = 9,
    .cols = 9, .dimension = 4, .moveKind = kind_MOVE, .sideNaming = pieces_CHESS, .markStyle = mark_CELL,
    .notation = notation_AN, .firstIsBlack = false, .mirrorRows = true, .mirrorCols = true, .transpose = true,
    .minType = type_PAWN, .maxType = type_CHESS_KING, .levels = 6, .depthOffset = 1,
    .searchMode = search_BOOK, .transpositionTable = true, .articleName = L"Tafl_games"};

inline constexpr GameSettings Breakthru{
    .code = GAME_CODE(296), .key = L"breakthru", .name = msg_GAME_BREAKTHRU, .group = group_TAFL, .rows = 11,
    .cols = 11, .moveKind = kind_MOVE, .sideNaming = pieces_CHESS, .notation = notation_AN,
    .firstIsBlack = false, .mirrorRows = true, .mirrorCols = true, .transpose = true, .minType = type_PAWN,
    .maxType = type_CHESS_KING, .levels = 10, .depthOffset = 1, .searchMode = search_BOOK,
    .articleName = L"Breakthru_(board_game)"};

inline constexpr GameSettings BerolinaChess{
    .code = GAME_CODE(243), .key = L"berolina_chess", .name = msg_GAME_BEROLINA_CHESS, .group = group_CHESS,
    .rows = 8, .cols = 8, .moveKind = kind_MOVE, .boardKind = field_CHECKERED, .sideNaming = pieces_CHESS,
    .notation = notation_AN, .firstIsBlack = false, .minType = type_PAWN, .maxType = type_CHESS_KING,
    .levels = 7};

inline constexpr GameSettings Shakti{
    .code = GAME_CODE(287), .key = L"shakti", .name = msg_GAME_SHAKTI, .group = group_CHESS, .rows = 7,
    .cols = 7, .moveKind = kind_MOVE, .sideNaming = pieces_CHESS, .markStyle = mark_CELL,
    .notation = notation_AN, .firstIsBlack = false, .minType = type_QUEEN, .maxType = type_CHESS_KING,
    .levels = 9};

inline constexpr GameSettings SameGame{
    .code = GAME_CODE(252), .name = msg_GAME_SAMEGAME, .group = group_PUZZLES, .rows = 9, .cols = 9,
    .dimension = 4,
    .sizes = {{{9, 9}, {9, 10}, {9, 11}, {9, 12}, {10, 10}, {10, 11}, {10, 12}, {11, 11}, {11, 12}, {12, 12}}},
    .markStyle = mark_ROUND, .onePlayer = true, .puzzle = true, .offersSetup = false};

inline constexpr GameSettings MatchingPairs{
    .code = GAME_CODE(251), .name = msg_GAME_MATCH, .group = group_PUZZLES, .rows = 6, .cols = 6,
    .sizes = {{{4, 4}, {6, 6}}}, .sideNaming = pieces_CHESS, .markStyle = mark_NUMBER, .onePlayer = true,
    .puzzle = true, .offersSetup = false};

inline constexpr GameSettings Peg{
    .code = GAME_CODE(249)};

// The games of the menus, in their order: look-ups take the first that fits. The other rows are in no menu.
inline constexpr GameSettings const* MENU_ORDER[] = {
    &Annexation, &ArgentinianCheckers, &ArmenianCheckers, &AmericanCheckersGiveAway, &Amazons,
    &AmericanCheckers, &Ataxx, &Barrier, &Bluenile, &BrazilianCheckers, &BrazilianGiveAwayCheckers,
    &Brazilian2StepCheckers, &Breakthrough, &CanadaCheckers, &MalaysianCheckers, &Cavalieri_all_assalto,
    &Chad, &CrowdedCheckers, &CatsDogs, &Checkers80Cells, &Checkers80GiveAwayCells, &CrodaCheckers, &Chess,
    &CzechCheckers, &Clobber, &DameoCheckers, &DiagonalCheckers, &DiagonalCheckersGiveAway, &FilipinoCheckers,
    &GermanCheckers, &GermanGiveAwayCheckers, &Go, &Gomoku, &GrayBlue, &Halma, &Hexagon, &HexDame,
    &InternationalCheckers, &InternationalGiveAwayCheckers, &Isola, &ItalianCheckers, &Entropy, &KnightTour,
    &Loa, &Musketeers, &KPente, &Neutron, &NineMenMorris, &TwleveMenMorris, &Mine, &Puzzle15, &NorthCheckers,
    &Pente, &Othello, &OssetianCheckers, &OthelloReverse, &PoolCheckers, &PoolCheckersGiveAway,
    &PortugueseCheckers, &PortugueseGiveAwayCheckers, &PskovCheckers, &QuadWrangle, &Renju, &RussianCheckers,
    &RussianGiveAwayCheckers, &Russian2StepCheckers, &RussianTowerCheckers, &BrazilianTowerCheckers, &Sokoban,
    &SpanishCheckers, &SpanishGiveAwayCheckers, &SparseCheckers, &SriLankaCheckers, &Shogi, &Stack4, &Sudoku,
    &Tablut, &Brandub, &ArdRi, &Tawlbwrdd, &Hnefatafl, &ThaiCheckers, &Troll, &TurkishCheckers, &Zonesh,
    &Xiangqi, &Camelot, &Cam, &Camette, &Chivalry};

} // namespace settings
