/*
 * Holds the texts that the header of the coins' home shows and prepares them from replies and
 * files. begin() resets the figures for a user, and then setUser, showSummary or showGuestCoins
 * fill them in as answers arrive. Each of these emits changed() for the view, while the ticker has
 * a signal of its own, since only begin() builds it.
 */
#include "MainCell.h"

#include "../GoldModule.h"
#include "../earning/MaskedName.h"
#include "CoinFigures.h"

#include <QJsonArray>
#include <QUrl>
#include <kit/network/WebAddress.h>
#include <kit/storage/Files.h>
#include <kit/storage/PropertyList.h>
#include <kit/text/TextCut.h>
#include <kit/text/Values.h>

namespace {

const QString notKnownYet = u"—"_s;

// A name that is read from the right does not turn the sentence round.
QString sentence(const QString &name, const QString &coins)
{
    // simplified() also folds line breaks in a name, so each winner stays on one line of the
    // ticker.
    const QString text = u"%1获得%2金币!"_s.arg(MaskedName::cleck(name), coins).simplified();
    return text.isRightToLeft() ? QChar(0x200E) + text : text; // the mark of a text from the left
}

// The last entry is what stood behind the last mark, and names nobody.
QStringList latestWinners()
{
    constexpr qsizetype mostShown = 100;
    QStringList texts;
    const QStringList array = PropertyList::read(MainCell::winnersFile()).toStringList();
    // Three entries give two winners, and a long file gives a hundred. For an empty list the
    // length is -1, which mid() takes as "all", here nothing.
    for (const QString &winner : array.mid(0, qMin(array.size() - 1, mostShown))) {
        const QStringList parts = winner.split(u':');
        // An entry without a colon has no coins to tell and is left out.
        if (parts.size() >= 2) texts << sentence(parts[0], parts[1]);
    }
    return texts;
}

// The income stands in a list of keys and values beside "Data", not inside it. A missing key gives
// an empty text, which is later written as "0金币".
QString todayIncomeIn(const QJsonObject &dic)
{
    for (const QJsonValue entry : dic.value(u"ExtBag").toArray())
        if (entry[u"Key"] == u"TodayIncome"_s) return Values::text(entry[u"Value"]);
    return {};
}

} // namespace

MainCell::MainCell(mainCellDelegate delegate, QObject *home) : QObject(home), m_delegate(std::move(delegate))
{
    // The home owns the cell as its parent, so the QML engine must not collect it.
    QJSEngine::setObjectOwnership(this, QJSEngine::CppOwnership);
}

QString MainCell::winnersFile() { return Files::documents() + u"/commodity.plist"_s; }

void MainCell::begin(bool isGuest, const QString &runLamp)
{
    m_isGuest = isGuest;
    // A guest starts with zeros; a user sees a dash until the summary comes, so that an unknown
    // balance is not taken for an empty one.
    m_gold_Coin = m_accumulated_earnings = isGuest ? u" 0 "_s : notKnownYet;
    m_frozen_money = m_YesterdayRanking = QString();
    m_scrollingTicker = QStringList{runLamp} + latestWinners();
    Q_EMIT changed();
    Q_EMIT tickerBuilt();
}

void MainCell::setUser(const QString &name, const QString &headImageURL)
{
    constexpr int longestName = 6;
    const QString line = name.simplified();
    // A name that is empty or only spaces is shown as a single backslash.
    m_u_name = line.isEmpty() ? u"\\"_s : TextCut::characters(line, longestName);
    m_headImage = WebAddress::isWeb(QUrl(headImageURL)) ? headImageURL : QString();
    Q_EMIT changed();
}

void MainCell::showSummary(const QJsonObject &dic)
{
    const QJsonObject dictData = dic.value(u"Data").toObject();
    if (dictData.isEmpty()) return;
    const QString balance = QString::number(Values::integer(dictData.value(u"TotalBalance")));
    // The full digits are kept before the header shortens them: 123456 is kept whole and shown as
    // "12万+".
    GoldModule::keepUserBalance(balance);
    m_gold_Coin = CoinFigures::balance(balance);
    m_accumulated_earnings = CoinFigures::todayIncome(todayIncomeIn(dic));
    const QString frozen = Values::text(dictData.value(u"FreezedCount"), u"0"_s);
    // Nothing frozen, or no such entry, gives an empty text instead of a line with a zero.
    m_frozen_money =
        frozen == u"0" ? QString() : u"提现冻结：%1金币"_s.arg(CoinFigures::getCurrencyValue(frozen));
    m_YesterdayRanking = Values::text(dictData.value(u"IncomeRank"));
    Q_EMIT changed();
}

void MainCell::showGuestCoins(const QStringList &noNameArray)
{
    // Both values are needed; with fewer than two, both figures fall back to zero.
    const bool areThere = noNameArray.size() > 1;
    m_gold_Coin = areThere ? noNameArray[0] : u" 0 "_s;
    m_accumulated_earnings = areThere ? noNameArray[1] : u" 0 "_s;
    Q_EMIT changed();
}
