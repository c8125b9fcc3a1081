#include "store/quotes.h"

#include "base/numbers.h"
#include "base/random.h"
#include "base/text.h"
#include "base/textfile.h"
#include "store/lifecycle.h"

namespace mylb {

void MyQuote::loadQuotesFromResource() {
    nuvik::OpenDB const database;
    MyTextFile file;
    file.m_commentChars = L"#";
    if (!database || size() > 0 || !file.open(L":/resources/quotes.txt")) return;
    Transaction transaction(g_XDB);
    for (int64_t id = 1; file.readLine(); ++id) {
        auto const [game, text] = splitByCommandArgument(file.m_line);
        if (!g_XDB.action("insert into tblQuotes(id, quote, author, game_code) values (?, ?, 'Nuvik', ?)",
                          {id, trim(text), toInt(game)}))
            return;
    }
    transaction.commit();
}

int MyQuote::size() {
    nuvik::OpenDB const database;
    return database ? g_XDB.coundRecords("tblQuotes") : 0;
}

bool MyQuote::getQuotes(int gameCode) {
    nuvik::OpenDB const database;
    if (!database) return false;
    std::string const ofGame = " from tblQuotes where coalesce(game_code, 0) = ?";
    int const count = g_XDB.getOneIntField("select count(*)" + ofGame, {gameCode});
    if (count == 0) return false;
    auto const row = g_XDB.execute("select quote, author" + ofGame + " limit 1 offset ?",
                                   {gameCode, getMyRandValue(count)});
    if (!row || row->eof()) return false;
    m_text = row->getStrWValue(0);
    m_author = row->getStrWValue(1);
    return true;
}

} // namespace mylb
