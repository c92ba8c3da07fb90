#pragma once

#include "PublisherCard.h"
#include "PublisherLookup.h"
#include "ZVPublisherInfo.h"

#include <core/widgets/bar/CustomNav.h>
#include <kit/screens/ViewController.h>

// The publisher's card: logo, name, introduction and contacts. Numbers are dialled and the home page is
// opened by a tap.
class ZVPublisherInformationViewController : public ViewController
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Screens are made in C++")
    Q_PROPERTY(CustomNav *nav READ nav CONSTANT)
    Q_PROPERTY(QString waitingText READ waitingText NOTIFY waitingTextChanged)
    Q_PROPERTY(bool drawn READ isDrawn NOTIFY cardChanged)
    Q_PROPERTY(PublisherCard card READ card NOTIFY cardChanged)
public:
    explicit ZVPublisherInformationViewController(const ZVPublisherInfo &library);

    CustomNav *nav() const { return m_nav; }
    // Of the waiting sign; empty when there is none. It leaves the bar free.
    QString waitingText() const { return m_waitingText; }
    bool isDrawn() const { return m_card.has_value(); }
    PublisherCard card() const { return m_card.value_or(PublisherCard()); }

    // Starts the lookup. One that has failed can be started again.
    Q_INVOKABLE void initZVPublisherInfo();

    Q_INVOKABLE void clickCall() const;
    // At this height of the customer service's block.
    Q_INVOKABLE void clickToCall(double y) const;
    // The page that tells more, and the publisher's home page.
    Q_INVOKABLE void clickContent();
    Q_INVOKABLE void clickurl1() const;

Q_SIGNALS:
    void waitingTextChanged();
    void cardChanged();

private:
    void ask(const QString &key, const QString &member, const QString &value,
             const PublisherLookup::Reply &reply);
    void lookupEnded(const PublisherLookup::Result &result);
    void drawInfoViews(const PublisherInfo &info, const QString &type, const QString &id);
    void setWaitingText(const QString &text);

    const ZVPublisherInfo m_library;
    CustomNav *m_nav;
    QString m_waitingText;
    std::optional<PublisherCard> m_card;
    QString m_typeString, m_subString; // name the publisher to the detail page
};
