#include "online/client.h"

#include "base/logger.h"
#include "base/random.h"

#include <QNetworkProxy>
#include <QRegularExpression>

#include <utility>

using namespace online;

namespace {

constexpr qint64 BYTES_AT_A_TIME = 8 * 1024; // the window gets its turn in between
constexpr int LOG_LINES_FROM_LEVEL = 2;
constexpr std::chrono::seconds TIME_TO_CONNECT(5);
constexpr std::chrono::seconds ANSWER_TIME(5); // after a request
// Most of them stay in the person's account, so there are no more than are needed.
constexpr char const* SESSION_SETTINGS[] = {"set style 12", "set bell 0", "set seek 0", "set autoflag 1",
                                            "iset nowrap 1"};
constexpr char const* NEXT_PAGE = "Type [next] to see next page.";

// Like those that other servers give.
QString guestName() {
    QString name = "Guest";
    for (int i = 0; i < 4; ++i) name += QChar('A' + mylb::getMyRandValue(26));
    return name;
}

QString oneLine(QString text) {
    static QRegularExpression const controls(R"([\x00-\x1f\x7f\x{2028}\x{2029}])");
    return text.replace(controls, " ");
}

template<class... Kinds>
bool isOneOf(Record const& record) {
    return (std::holds_alternative<Kinds>(record) || ...);
}

// The server also takes the beginning of a command's name, and several commands in a line.
QRegularExpressionMatch passwordCommand(QString const& line) {
    static QRegularExpression const password(R"((^|[\r\n;])\W*pas(s(w(o(rd?)?)?)?)?\b)",
                                             QRegularExpression::CaseInsensitiveOption);
    return password.match(line);
}

bool isOfList(Record const& record) { return isOneOf<Seek, ListedGame, PlayerRow, ListEnd>(record); }

} // namespace

MyFICSClient::MyFICSClient(QObject* parent)
    : QObject(parent) {
    m_timeout.setSingleShot(true);
    m_socket.setProxy(QNetworkProxy::NoProxy); // asking the system for one may block
    connect(&m_timeout, &QTimer::timeout, this, [this] { fail(tr("Cannot connect to server")); });
    connect(&m_socket, &QTcpSocket::connected, this, [this] {
        m_socket.setSocketOption(QAbstractSocket::LowDelayOption, 1);
        m_timeout.start(m_patience);
    });
    connect(&m_socket, &QTcpSocket::readyRead, this, &MyFICSClient::read);
    connect(&m_socket, &QTcpSocket::errorOccurred, this, &MyFICSClient::onBroken);
}

MyFICSClient::~MyFICSClient() {
    m_socket.disconnect(this);
    if (isConnected()) write("quit");
}

bool MyFICSClient::isName(QString const& name) {
    static QRegularExpression const letters(R"(\A[A-Za-z]{3,17}\z)");
    return letters.match(name).hasMatch();
}

bool MyFICSClient::isSecret(QString const& command) { return passwordCommand(command).hasMatch(); }

// ----- login

void MyFICSClient::logIn(MyFICSHost const& host, QString const& name, QString const& password) {
    logOut();
    if (!isName(name)) return emit loginFailed(tr("A name has 3 to 17 letters."));
    m_host = host;
    m_nameToSend = name;
    m_passwordToSend = password;
    m_lastLoginLine.clear();
    m_farewell.clear();
    m_session = {name, false};
    m_reader = {};
    m_state = State::loggingIn;
    m_timeout.start(TIME_TO_CONNECT);
    m_socket.connectToHost(host.address, host.port);
}

void MyFICSClient::onLoginLine(Line const& line) {
    if (line.kind == Line::question) return answer(line.text);
    if (line.kind == Line::prompt) return beginSession(); // all that some servers greet with
    QString const& text = line.kind == Line::continuation ? line.joined : line.text;
    if (!text.trimmed().isEmpty()) m_lastLoginLine = withoutSecrets(text).simplified();

    Record const record = readLoginLine(text);
    if (auto const* const refused = std::get_if<LoginRefused>(&record))
        return fail(refused->isPassword ? tr("The password is wrong.") : m_lastLoginLine);
    if (std::holds_alternative<GuestNameTaken>(record)) {
        close();
        return QTimer::singleShot(0, this, [this] { logIn(m_host, guestName(), {}); });
    }
    if (auto const* const session = std::get_if<SessionBegan>(&record)) {
        m_session = *session;
        beginSession();
    }
}

void MyFICSClient::beginSession() {
    m_state = State::in;
    m_timeout.stop();
    m_passwordToSend.clear();
    m_secrets.clear();
    for (char const* const setting : SESSION_SETTINGS) send(setting);
    emit loggedIn();
}

void MyFICSClient::answer(QString const& question) {
    m_timeout.start(m_patience);
    if (question.startsWith("login")) {
        if (m_nameToSend.isEmpty()) return fail(tr("The server refuses the login. %1").arg(m_lastLoginLine));
        m_lastLoginLine.clear();
        return write(std::exchange(m_nameToSend, {}));
    }
    if (!question.startsWith("password")) {
        m_session = {question.section('"', 1, 1), true};
        m_passwordToSend.clear();
        return write({});
    }
    if (m_passwordToSend.isEmpty() || !m_nameToSend.isEmpty())
        return fail(tr("This name is registered and needs its password."));
    m_secrets = QStringList{m_passwordToSend};
    write(std::exchange(m_passwordToSend, {}));
}

void MyFICSClient::fail(QString const& reason) {
    close();
    emit loginFailed(reason);
}

// ----- the end

void MyFICSClient::logOut() {
    send("quit");
    close();
}

void MyFICSClient::onBroken() {
    while (m_state != State::out && m_socket.bytesAvailable()) read(); // its last words
    if (m_state == State::out) return;
    mylb::Logger::me().println(L"Chess server: ", m_socket.errorString().toStdWString());
    if (m_state == State::loggingIn)
        return fail((tr("Cannot connect to server") + '\n' + m_lastLoginLine).trimmed());
    close();
    emit lost(m_farewell);
}

void MyFICSClient::close() {
    bool const wasIn = std::exchange(m_state, State::out) == State::in;
    m_timeout.stop();
    m_socket.abort();
    m_passwordToSend.clear();
    m_secrets.clear();
    if (wasIn) emit loggedOut();
}

// ----- talking

void MyFICSClient::send(QString const& command) {
    if (isConnected()) write(command);
}

void MyFICSClient::ask(QString const& command) {
    m_answerDue.setRemainingTime(ANSWER_TIME);
    send(command);
}

void MyFICSClient::askForList(QString const& command) {
    m_hidesLists = true;
    send(command);
}

void MyFICSClient::sendTyped(QString const& command) {
    if (!isConnected()) return;
    m_typedAnswerDue.setRemainingTime(ANSWER_TIME);
    m_hidesLists = false;
    if (QRegularExpressionMatch const password = passwordCommand(command); password.hasMatch())
        m_secrets +=
            command.mid(password.capturedEnd()).split(QRegularExpression(R"([\s;]+)"), Qt::SkipEmptyParts);
    else
        emit said({"> " + oneLine(command)});
    write(command);
}

void MyFICSClient::write(QString line) {
    m_socket.write(oneLine(std::move(line)).toUtf8() + '\n');
    QSignalBlocker const later(m_socket); // a failure must not end the game under the caller's hands
    m_socket.flush();
    if (m_socket.state() != QAbstractSocket::ConnectedState)
        QTimer::singleShot(0, this, [this] {
            if (m_socket.state() == QAbstractSocket::UnconnectedState) onBroken();
        });
}

void MyFICSClient::read() {
    if (m_state == State::out) return;
    QStringList shown;
    for (Line const& line : m_reader.read(m_socket.read(BYTES_AT_A_TIME).toStdString())) {
        if (m_state == State::out) break;
        QString const text = withoutSecrets(line.text);
        if (mylb::Logger::me().m_level >= LOG_LINES_FROM_LEVEL)
            mylb::Logger::me().println(L"Chess server> ", text.toStdWString());
        isConnected() ? onLine(line) : onLoginLine(line);
        if (line.kind != Line::prompt) shown += m_isHidden ? QString() : text;
    }
    if (!shown.isEmpty()) emit said(shown);
    if (m_socket.bytesAvailable()) QTimer::singleShot(0, this, &MyFICSClient::read);
}

// A line is acted on at once; what continues it counts only where the beginning wasn't enough.
void MyFICSClient::onLine(Line const& line) {
    if (line.kind == Line::prompt || (line.kind == Line::continuation && !m_mayContinue)) return;
    if (line.text.startsWith(NEXT_PAGE)) return send("next");
    Record const record = meaning(line);
    if (QString text = line.text; !text.trimmed().isEmpty()) {
        m_isHidden = m_hidesLists && isOfList(record); // with the blank lines behind it
        m_farewell = text.startsWith("****") ? text.remove('*').trimmed() : QString();
    }
    bool const isBad = std::holds_alternative<BadBoardLine>(record);
    if (isBad) mylb::Logger::me().println(L"Chess server, a bad board line: ", line.text.toStdWString());
    m_mayContinue = isBad || isOneOf<Words, PlainText>(record);
    emit heard(record);
}

// An unknown line after a request answers it, whatever comes by itself meanwhile.
Record MyFICSClient::meaning(Line const& line) {
    bool const continues = line.kind == Line::continuation;
    QString const& text = continues ? line.joined : line.text;
    Record record = readLine(text);
    bool const saysSomething = !text.trimmed().isEmpty() && !text.startsWith('('); // "(told puzzlebot)"
    m_isAnswer =
        isOneOf<PlainText>(record) && (continues ? m_isAnswer : saysSomething && !m_answerDue.hasExpired());
    if (m_isAnswer) record = Words{{}, text.simplified()};
    auto* const words = std::get_if<Words>(&record);
    if (words) words->isContinued = continues;
    bool const isAnswered =
        words ? words->name.isEmpty()
              : !isOfList(record) && !isOneOf<PlainText, ToEverybody, BoardLine, NoBoard>(record);
    if (isAnswered) m_answerDue.setRemainingTime(0);
    return record;
}

// After the login only a line about passwords repeats one; in others the same word means something else.
QString MyFICSClient::withoutSecrets(QString line) const {
    if (isConnected() && !line.contains("passw", Qt::CaseInsensitive)) return line;
    for (QString const& secret : m_secrets) line.replace(secret, "***");
    return line;
}
