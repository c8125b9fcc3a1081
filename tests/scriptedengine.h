// A small engine that speaks every protocol and misbehaves on request. It writes down what it hears.
#pragma once

#include "core/game/externalengine.h"

#include <QFile>
#include <QTemporaryDir>

class ScriptedEngine {
public:
    ScriptedEngine() {
        QFile script(folder.filePath(NAME));
        script.open(QIODevice::WriteOnly);
        script.write(SCRIPT);
        script.setPermissions(QFile::ReadOwner | QFile::WriteOwner | QFile::ExeOwner);
    }

    std::wstring path() const { return folder.filePath(NAME).toStdWString(); }

    // The arguments are the move that it answers, and how it behaves.
    ExternalEngine& addTo(BaseGame& game, std::wstring const& protocol, std::wstring const& arguments,
                          std::wstring const& name = L"Script") const {
        ExternalEngine& engine = *ExternalEngine::create(game, name, path(), {}, protocol);
        engine.m_arguments = arguments;
        engine.m_isUserEngine = true;
        return engine;
    }

    // Its lines, each ended by "|".
    std::string heard() const {
        QFile file(folder.filePath("heard.txt"));
        return file.open(QIODevice::ReadOnly) ? file.readAll().replace('\n', '|').toStdString() : "";
    }
    bool hasHeard(std::string const& lines) const { return heard().find(lines) != std::string::npos; }

    QTemporaryDir folder;

private:
    static constexpr char const* NAME = "an engine; $(true)";
    static constexpr char const* SCRIPT = R"sh(#!/bin/sh
move=$1 manner=$2 cr=$(printf '\r')
think() {
    case $manner in
    dies) echo 'out of <b>memory</b>'; exit 1 ;;
    silent) return 1 ;;
    waits) return 1 ;;
    fair) case $position in *h0g2*h0g2*) echo nobestmove; return 1 ;; esac ;;
    floods) yes 'info depth 1' | head -n 1000000 ;;
    endless) head -c 3000000 /dev/zero | tr '\0' x; echo ;;
    unended) printf 'bestmove %s' "$move"; return 1 ;;
    ends) printf 'bestmove %s' "$move"; exit 0 ;;
    bytes) printf 'info depth 2 pv \377\376\n\300\n' ;;
    *) echo 'info depth 7 score cp -125 nodes 4321 pv (br) <b> {king} [game]' ;;
    esac
}
echo 'A banner'
while read -r line; do
    line=${line%"$cr"}
    echo "$line" >>heard.txt
    [ "$manner" = mute ] && continue
    case $line in
    uci | usi | ucci) printf 'id name <b>Script</b>\r%sok\r\n' "$line"; greeting=$line ;;
    isready) [ "$plays" ] && exit 1; [ "$manner" = loads ] && sleep 1.5; ready=yes; echo readyok ;;
    usinewgame) [ "$ready" ] || exit 1; plays=yes ;;
    gameover*) [ "$plays" ] || exit 1; plays= ;;
    position*) position=$line ;;
    'go '*) case $greeting$line in usi*depth*) exit 1 ;; esac; think && echo "bestmove $move" ;;
    stop) [ "$manner" = waits ] && echo "bestmove $move" ;;
    'protover 2')
        [ "$manner" = old ] && echo "Error (unknown command): $line" && continue
        [ "$manner" = loads ] && echo 'feature done=0' && sleep 1.5
        [ "$manner" = foreign ] && echo 'feature variants="sho,chu"'
        [ "$manner" = places ] && echo 'feature setboard=1'
        echo 'feature myname="A script" usermove=1 reuse=0 done=1'
        games=0 ;;
    new) [ "$games" = 1 ] && exit 1; games=${games:+1} ;;
    sd*) echo "Illegal move: $line" ;;
    go) echo "move $move" ;;
    START*) [ "$manner" = small ] && echo 'ERROR too large' || echo OK ;;
    RESTART) [ "$manner" = old ] && echo UNKNOWN || echo OK ;;
    'INFO timeout_turn '*) time=${line##* } ;;
    DONE | BEGIN) echo 'MESSAGE best [1,1]'; sleep "$((time / 1000)).$((time / 100 % 10))"; echo "$move" ;;
    move) [ "$manner" = prompts ] && echo "White 2> $move '(12) 0:01" || echo "move$move" ;;
    'known_command kgs-genmove_cleanup') printf '= true\n\n' ;;
    kgs-genmove_cleanup*) printf '= %s\n\n' "$move" ;;
    name | version | known_command* | boardsize* | clear_board | komi* | play*) printf '=\n\n' ;;
    final_score) [ "$manner" = early ] && printf '? too early to pass\n\n' || printf '= W+2.5\n\n' ;;
    quit | END) [ "$manner" = deaf ] || exit 0 ;;
    esac
done
[ "$manner" = deaf ] && sleep 600
)sh";
};
