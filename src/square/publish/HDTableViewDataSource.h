#pragma once

#include <QtQmlIntegration/qqmlintegration.h>
#include <kit/screens/RecordList.h>
#include <square/data/records/HDNoticeMain.h>

// A topic in a list.
struct TopicRow
{
    Q_GADGET
    QML_VALUE_TYPE(topicRow)
    Q_PROPERTY(QString topic MEMBER topic)
public:
    bool operator==(const TopicRow &) const = default;

    QString topic;
};

// The rows of a list of topics that can be searched: all of them, or those that hold the text searched for,
// whatever its case and accents.
class HDTableViewDataSource : public RecordList<TopicRow>
{
public:
    const QList<HDHotTopic> &items() const { return m_items; }
    void setItems(const QList<HDHotTopic> &items);
    // An empty text ends the search.
    void search(const QString &text);

private:
    void showItems();

    QList<HDHotTopic> m_items;
    QString m_searched;
};
