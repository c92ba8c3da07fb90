#pragma once

#include <QQmlEngine>
#include <core/lists/NewsRow.h>
#include <kit/screens/RecordList.h>

// What else to read below an article. The rows are made once: a title that was read meanwhile stays as it is.
class RecommendedReading : public QObject
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to an article")
    Q_PROPERTY(QAbstractItemModel *rows READ rows CONSTANT)
public:
    RecordList<NewsRow> *rows() { return &m_rows; }
    void addRecommendedReading(const QString &newsId);

Q_SIGNALS:
    // The rows stand, or there will be none.
    void settled();

private:
    void show(const QJsonValue &items);

    RecordList<NewsRow> m_rows;
};
