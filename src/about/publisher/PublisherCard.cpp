/*
 * Prepares a publisher's record for display: placeholder words are emptied, the texts are measured
 * at the screen's width, and each block gets a height from its text. The totals and the search for
 * a tapped number build on these heights, so they have to be set first, as of() does.
 */
#include "PublisherCard.h"

#include "PublisherLookup.h"

#include <kit/device/Device.h>
#include <kit/text/TextMeasurer.h>
#include <session/Endpoints.h>

namespace {

constexpr double leastBlockHeight = 45;
// What the screen is wider than a text.
constexpr double besideNumbers = 90, besideWords = 110;

// Only a text that is exactly one of these words is emptied; one that merely contains it stays.
QString presentText(const QString &text) { return text == u"(null)" || text == u"<null>" ? QString() : text; }

QString strToPayNum(const QString &text) { return text == u"null" ? QString() : presentText(text); }

double cardTextHeight(const QString &text, double beside)
{
    return TextMeasurer::size(text, {.pixelSize = 13}, Device::values().screen.width() - beside).height();
}

} // namespace

PublisherCard PublisherCard::of(const PublisherInfo &info)
{
    PublisherCard card{.name = info.Name,
                       .introduction = presentText(info.Description),
                       .hasDetail = !presentText(info.DetailContent).isEmpty(),
                       .callString = info.CompanyPhone,
                       .kefuStr = strToPayNum(info.Telephone).replace(u',', u'\n'),
                       .address = strToPayNum(info.Address),
                       .interString = strToPayNum(info.HomePage)};
    if (!info.LogoUrl.isEmpty())
        card.logoAddress = PublisherLookup::logoAddress(info.LogoUrl, Endpoints::environment());
    card.introductionHeight =
        card.introduction.isEmpty() ? 80 : cardTextHeight(card.introduction, besideWords) + 20;
    card.kefufloat = qMax(leastBlockHeight, cardTextHeight(card.kefuStr, besideNumbers));
    card.addHight = qMax(leastBlockHeight, cardTextHeight(card.address, besideWords));
    card.interHight = qMax(leastBlockHeight, cardTextHeight(card.interString, besideWords));
    return card;
}

double PublisherCard::contentHeight() const
{
    const double screenHeight = Device::values().screen.height();
    const double needed = contactTop() + contactHeight() + 49;
    // Content that fits is made 100 higher than the screen. With an 80 high introduction and three
    // blocks of 45, 163 + 205 + 49 = 417 is needed, so a screen of 568 gives 668.
    return needed > screenHeight ? needed : screenHeight + 100;
}

QString PublisherCard::serviceNumberAt(double y) const
{
    const QStringList numbers = kefuStr.split(u'\n');
    // The text stands in the middle of its block. Two numbers of 16 in a block of 45 begin at 6.5
    // and end at 22.5 and 38.5: a y of 3 or 10 gives the first, 30 or 44 the second.
    double bottom = (kefufloat - cardTextHeight(kefuStr, besideNumbers)) / 2;
    for (const QString &number : numbers) {
        bottom += cardTextHeight(number, besideNumbers);
        if (y < bottom) return number;
    }
    // Splitting an empty text still yields one empty entry, so last() has something to return.
    return numbers.last();
}
