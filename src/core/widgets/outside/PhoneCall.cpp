/*
 * Asks the reader before a number is dialled, and turns a page's tel links into that question.
 * rule decodes the link for callPhone, which strips it and opens the address after button 1.
 */
#include "PhoneCall.h"

#include <QUrl>
#include <kit/device/OutsideApps.h>

namespace {

QString dialled(const QString &text, QStringView keptSigns)
{
    QString number;
    // With the default signs, "(010) 12-34" becomes "0101234".
    for (const QChar sign : text)
        if ((sign >= u'0' && sign <= u'9') || keptSigns.contains(sign)) number += sign;
    return number;
}

} // namespace

namespace PhoneCall {

void callPhone(const QString &phoneNum, QStringView keptSigns)
{
    const QString number = dialled(phoneNum, keptSigns);
    if (std::none_of(number.begin(), number.end(), [](QChar sign) { return sign.isDigit(); })) return;
    static QPointer<Alert> question;
    if (question) return;
    question = Alert::show({}, number, {u"取消"_s, u"呼叫"_s}, nullptr, [number](int button) {
        question = nullptr;
        // A # is not among the exceptions and becomes %23; bare, it would begin the fragment of
        // the address.
        const QString address = u"tel:"_s + QString::fromLatin1(QUrl::toPercentEncoding(number, "+*,()"));
        if (button == 1) OutsideApps::open(address);
    });
}

WebPage::Rule rule()
{
    return [](const WebPage::Navigation &navigation) {
        // Other addresses are left to be decided elsewhere. A tel address is refused whatever its
        // kind, but just a link raises the question.
        if (!navigation.address.startsWith(u"tel:", Qt::CaseInsensitive)) return WebPage::Verdict::Undecided;
        if (navigation.kind == WebPage::Kind::Link)
            callPhone(QUrl::fromPercentEncoding(navigation.address.mid(4).toUtf8()));
        return WebPage::Verdict::Refuse;
    };
}

} // namespace PhoneCall
