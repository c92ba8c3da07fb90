#pragma once

#include <core/records/people/PublisherInfo.h>

// The publisher's card, ready to show: its texts, and the heights of the blocks that grow with them.
struct PublisherCard
{
    Q_GADGET
    QML_VALUE_TYPE(publisherCard)
    Q_PROPERTY(QString logoAddress MEMBER logoAddress)
    Q_PROPERTY(QString name MEMBER name)
    Q_PROPERTY(QString introduction MEMBER introduction)
    Q_PROPERTY(bool hasDetail MEMBER hasDetail)
    Q_PROPERTY(QString callString MEMBER callString)
    Q_PROPERTY(QString kefuStr MEMBER kefuStr)
    Q_PROPERTY(QString address MEMBER address)
    Q_PROPERTY(QString interString MEMBER interString)
    Q_PROPERTY(double introductionHeight MEMBER introductionHeight)
    Q_PROPERTY(double kefufloat MEMBER kefufloat)
    Q_PROPERTY(double addHight MEMBER addHight)
    Q_PROPERTY(double interHight MEMBER interHight)
    Q_PROPERTY(double contactTop READ contactTop)
    Q_PROPERTY(double contactHeight READ contactHeight)
    Q_PROPERTY(double contentHeight READ contentHeight)
public:
    static PublisherCard of(const PublisherInfo &info);

    double contactTop() const { return 72.5 + introductionHeight + 10.5; }
    double contactHeight() const { return kefufloat + addHight + interHight + 70; }
    // Of all that scrolls.
    double contentHeight() const;
    // The customer service's number at this height of its block, or the nearest.
    QString serviceNumberAt(double y) const;

    QString logoAddress, name, introduction;
    bool hasDetail = false; // the introduction leads to a page
    QString callString;     // the company's number
    QString kefuStr;        // the customer service's numbers, one a line
    QString address;
    QString interString;           // the home page
    double introductionHeight = 0; // of its panel
    double kefufloat = 0, addHight = 0, interHight = 0;
};
