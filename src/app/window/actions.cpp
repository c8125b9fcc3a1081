#include "app/window/actions.h"

#include "app/browsers/databasegame.h"
#include "app/browsers/dbdialog.h"
#include "app/browsers/gamebrowser.h"
#include "app/browsers/openings.h"
#include "app/dialogs/about.h"
#include "app/dialogs/players.h"
#include "app/engines/enginedialog.h"
#include "app/engines/enginemanager.h"
#include "app/evaluation/candidates.h"
#include "app/evaluation/chartwindow.h"
#include "app/evaluation/searchoptions.h"
#include "app/evaluation/weightseditor.h"
#include "app/start/qtappl.h"
#include "app/window/chat.h"
#include "app/window/helpcommands.h"
#include "app/window/mainwindow.h"

namespace {

template<class Window>
void opens(MainWindow& main) {
    main.windows().get<Window>().start();
}

template<auto page>
void visits(MainWindow&) {
    (program().*page)();
}

} // namespace

std::vector<ActionRow> const& actionRows() {
    using W = MainWindow;
    using K = QKeySequence;
    static std::vector<ActionRow> const rows{
        {control_EXIT, "&Exit", "exit", K::Close, "Exit", &W::exit, QAction::QuitRole},
        {control_MENU, "&Menu", "menu", "F2", "Run menu", &W::runMenu},
        {control_OPEN, "&Open", "open", K::Open, "Open the document on the disk", &W::open},
        {control_SAVE, "&Save", "save", K::Save, "Save the document to disk", &W::save},
        {control_RESTART, "&Restart", "restart", "F5", "Restart game", &W::restart},
        {control_ADVISE, "&Advise", "advise", "F3", "Ask computer for help", &W::advise},
        {control_EXPLAIN, "&Explain", "why", "F4", "Explain move", &W::why},
        {control_SAY, "Say", "speak", {}, nullptr, &W::speakText},
        {control_FIRST, "&First", "first", K::MoveToStartOfDocument, "To begin of the game", &W::first},
        {control_PREV, "&Prev", "prev", K::Back, "To begin of the game", &W::prev},
        {control_NEXT, "&Next", "next", K::Forward, "To begin of the game", &W::next},
        {control_LAST, "&Last", "last", K::MoveToEndOfDocument, "To begin of the game", &W::last},
        {control_PASS, "&Pass", "skip", {}, "Pass turn", &W::pass},
        {control_UNDO, "&Undo", "undo", "Backspace", "Undo", &W::undo},
        {control_SHOW_MOVES,
         "&Show moves",
         "grid",
         {},
         "Show/Hide moves",
         &W::showHideMoves,
         QAction::NoRole,
         true},
        {control_SHOW_CONTROLS,
         "Show &controls",
         "controls",
         {},
         "Show/Hide Controls",
         &W::showHideControls,
         QAction::NoRole,
         true},
        {control_PROPERTIES, "Pr&operties", "property", {}, "Game's properties", &W::property},
        {control_PLAYER_NAMES, "Names of Human Players", "players", {}, nullptr, &W::setGamePlayers},
        {control_COMMENT, "Move's comment", "edit", {}, nullptr, &W::enterMoveComment},
        {control_EVALUATE, "Evaluate", "info", {}, nullptr, &W::evaluateMove},
        {control_COPY_MOVES, "Copy moves", "copy", {}, nullptr, &W::copyMovesToClipboard},
        {control_SAVE_IMAGE,
         "&Save board as image",
         "desktop",
         {},
         "Save board as image",
         &W::saveBoardAsImage},
        {control_CANCEL, "Cancel,", "cancel", K::Cancel, "Cancel", &W::cancel},
        {control_DONE, "Done", "yes", {}, nullptr, &W::done},
        {control_GIVE_UP, "Give Up", "stop", {}, nullptr, &W::giveUp},
        {control_CLEAR, "&Clear", "clear", {}, "Clear", &W::clear},
        {control_CHANGE_PLAYER, "&Change Player", "change_player", {}, "Change player", &W::changePlayer},

        // --- preferences and players
        {control_PREFERENCES, "Preference", "options", K::Preferences, nullptr, &W::preferences,
         QAction::PreferencesRole},
        {control_TWO_COMPUTERS, "Computer vs Computer", "computer_computer", {}, nullptr, opens<players>},

        // --- stored games and openings
        {control_BROWSE_LOADED, "Browse loaded games", "items", {}, nullptr, opens<MyGameBrowser>},
        {control_BROWSE_DATABASE, "&Browse databases", "list", {}, "Browse databases", opens<MyDBDialog>},
        {control_SAVE_IN_DATABASE,
         "Save in database",
         "database",
         {},
         "Save in databases",
         opens<MyDatabaseGame>},
        {control_SAVE_OPENING,
         "&Save as openings",
         "save",
         {},
         "Save game as openings in Database",
         [](W& main) { return nuvik::saveOpening(main.windows()); }},
        {control_BROWSE_OPENINGS, "&Browse Openings", "list", {}, "Browse Openings", opens<MyOpenings>},

        // --- how the computer judges
        {control_CHART, "Evaluation Chart", "chart", {}, "chart", opens<EvaluationChart>},
        {control_CANDIDATE_MOVES, "Candidate Moves", "evaluate", {}, "Describe move", opens<EvaluateForm>},
        {control_WEIGHTS,
         "&Evaluation Attributes",
         "ev",
         {},
         "Show Evaluation Attributes",
         opens<MyEVGridDialog>},
        {control_SEARCH_OPTIONS, "Search Options", "options", {}, nullptr, opens<SearchOptions>},
        {control_SEARCH_TRACE,
         "Save Computers &Moves",
         "property",
         {},
         "Save moves in file",
         [](W&) { nuvik::switchSearchTrace(); },
         QAction::NoRole,
         true},

        // --- outside engines
        {control_ENGINE_MANAGER, "Engine Manager", "engine", {}, nullptr, opens<MyEngineManager>},
        {control_ADD_ENGINE, "Add external engine", "engine_add", {}, nullptr, opens<MyExternalEngine>},

        // --- talk
        {control_TALK, "&Talk", "talk", {}, "Talk", openChat},

        // --- help and the web
        {control_HELP, "&Help", "help", K::HelpContents, "Help", showGameHelp},
        {control_PRODUCT_INFO, "&Product Info", "question", {}, "Productt Information", showProductInfo},
        {control_GAME_SITE,
         "&Game Web Site",
         "web-browser",
         {},
         "Game information on the web",
         visits<&mylb::MyQTAppl::applGameInfo>},
        {control_WIKIPEDIA, "Wikipedia", "wikipedia", {}, nullptr, showArticle},
        {control_WEB_SEARCH, "Google Search", "google", {}, nullptr, searchTheWeb},
        {control_APPLICATION_SITE,
         "Application &Web Site",
         "nuvik",
         {},
         "Visit the application web site",
         visits<&mylb::MyQTAppl::applWebInfo>},
        {control_ANDROID,
         "&Nuvik for android",
         "android",
         {},
         "Get Nuvik for android",
         visits<&mylb::MyQTAppl::forAndroid>},
        {control_CHECK_VERSION, "&Check for Updates", "update_me", {}, "Check for Updates", checkVersion},
        {control_ABOUT, "&About", "nuvik", {}, "About", opens<myabout>, QAction::AboutRole},
    };
    return rows;
}

std::vector<MenuRow> const& menuRows() {
    static std::vector<MenuRow> const rows{
        {"&File",
         {control_MENU, control_SAVE, control_OPEN, control_BROWSE_LOADED, control_RECENT_FILES, SEPARATOR,
          control_BROWSE_DATABASE, control_SAVE_IN_DATABASE, SEPARATOR, control_PREFERENCES, control_EXIT}},
        {"&View", {control_SHOW_MOVES, control_SHOW_CONTROLS}},
        {"&Game",
         {control_FIRST, control_PREV, control_NEXT, control_LAST, SEPARATOR, control_ADVISE, control_RESTART,
          control_UNDO, SEPARATOR, control_PROPERTIES, control_PLAYER_NAMES, SEPARATOR,
          control_ENGINE_MANAGER, control_ADD_ENGINE}},
        {"&New Game", {control_NEW_GAME_MENU}},
        {"&Openings", {control_OPENINGS_MENU, control_SAVE_OPENING, control_BROWSE_OPENINGS}},
        {"&Tools",
         {control_SAVE_IMAGE, control_CHECK_VERSION, control_TALK, control_TWO_COMPUTERS,
          control_CHESS_SERVERS, SEPARATOR, control_CHART, control_CANDIDATE_MOVES, control_WEIGHTS,
          control_SEARCH_OPTIONS, control_SEARCH_TRACE}},
        {" &Help",
         {control_HELP, control_PRODUCT_INFO, control_ABOUT, control_GAME_SITE, control_WIKIPEDIA,
          control_WEB_SEARCH, SEPARATOR, control_APPLICATION_SITE, control_ANDROID}},
    };
    return rows;
}

std::vector<BarRow> const& barRows() {
    static std::vector<BarRow> const rows{
        {control_TEXT_BAR, "Text Mode", "TextMode", {control_CANCEL, control_SAY}},
        {control_CANCEL_BAR, "Cancel", "Cancel", {control_CANCEL}},
        {control_SETUP_BAR,
         "Setup Mode",
         "SetupMode",
         {control_EXIT, SEPARATOR, control_CLEAR, control_CHANGE_PLAYER, SEPARATOR, control_DONE,
          control_CANCEL}},
        {control_FILE_BAR,
         "File",
         "File",
         {control_EXIT, control_MENU, SEPARATOR, control_PROPERTIES, control_RESTART, control_ADVISE,
          control_EXPLAIN, control_GIVE_UP, SEPARATOR, control_OPEN, control_SAVE, SEPARATOR, control_FIRST,
          control_PREV, control_NEXT, control_LAST, SEPARATOR, control_PASS, control_HELP}},
    };
    return rows;
}
