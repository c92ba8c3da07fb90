#pragma once

#include "RankingRow.h"

#include <kit/screens/RecordList.h>
#include <kit/screens/ViewController.h>

// Who has earned most, below the user's own place: it lies in the coins' home. It asks for the others once,
// when it is made.
class ZvRankingTableView : public ViewController
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Made by the coins' home")
    Q_PROPERTY(QAbstractItemModel *rows READ rows CONSTANT)
    Q_PROPERTY(bool waiting READ isWaiting NOTIFY waitingChanged)
public:
    ZvRankingTableView();

    // The summary's whole reply, and the user's name. They are forgotten when another user has come.
    void setSummary(const QJsonObject &dicOfUser, const QString &nameString);

    QAbstractItemModel *rows() { return &m_rows; }
    bool isWaiting() const { return m_waiting; }

Q_SIGNALS:
    void waitingChanged();

private:
    void requestFromServer();
    void setWaiting(bool waiting);
    void reloadData();

    QJsonObject m_dicOfUser;
    QString m_nameString;
    QList<RankingRow> m_arrRanking;
    RecordList<RankingRow> m_rows;
    bool m_waiting = false;
};
