#pragma once

#include <QJsonObject>
#include <kit/screens/ViewController.h>

// Who has earned most, below the user's own place: it lies in the coins' home.
class ZvRankingTableView : public ViewController
{
    Q_OBJECT
public:
    ZvRankingTableView();

    // The summary's whole reply, and the user's name.
    void setSummary(const QJsonObject &dicOfUser, const QString &nameString);

private:
    QJsonObject m_dicOfUser;
    QString m_nameString;
};
