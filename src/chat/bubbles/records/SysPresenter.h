#pragma once

#include <QJsonObject>
#include <QList>
#include <optional>

// One mention of a person in a text: who it is, and which characters stand for her or him.
struct SysPresenter
{
    // From "userName", "userId", "end", "start" and "userAppId". A missing text is a null text; a place that
    // is no whole number is none.
    void setValuesForKeysWithDictionary(const QJsonObject &dictionary);
    // "userAppId" only when there is one.
    QJsonObject dictionary() const;
    QString description() const;

    // Puts its "@" at this index, and its end behind it.
    void placeAt(qsizetype index);
    // "@" and the name.
    QString written() const { return u'@' + name; }
    bool operator==(const SysPresenter &) const = default;

    QString name = u""_s; // without the "@"
    QString appId = u""_s;
    QString userId = u""_s;
    std::optional<qsizetype> start = {}; // of the "@"
    std::optional<qsizetype> end = {};   // of the name's last character
};

// The mentions of the text that is being typed.
struct SysPresenterData
{
    static SysPresenterData &defaultSysPresenterData();

    QList<SysPresenter> dataArray;
};
