#include "platform/accounts/Codes.h"

#include "platform/server/World.h"

#include <QRandomGenerator>

namespace platform {

namespace {

constexpr int lifetime = 600; // seconds
constexpr int mostGuesses = 5;
constexpr int repeatedCodes = 10;

} // namespace

QString Codes::give(const QString &key, int digits)
{
    QString code;
    while (code.size() < digits) code += QChar('0' + QRandomGenerator::system()->bounded(10));
    m_codes[key] = {code, QDateTime::currentDateTimeUtc().addSecs(lifetime)};
    return code;
}

bool Codes::isRight(const QString &key, const QString &typed)
{
    const auto code = m_codes.find(key);
    if (code == m_codes.end()) return false;
    if (code->digits == typed.trimmed() && code->until > QDateTime::currentDateTimeUtc()) return true;
    if (++code->attempts >= mostGuesses) m_codes.erase(code);
    return false;
}

bool Codes::take(const QString &key, const QString &typed)
{
    if (!isRight(key, typed)) return false;
    useUp(key);
    return true;
}

void SentCodes::tell(const QString &line)
{
    m_lines << line;
    if (m_lines.size() > repeatedCodes) m_lines.removeFirst();
    m_world.notice(line);
}

} // namespace platform
