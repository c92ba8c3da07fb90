#pragma once

#include <QColor>
#include <core/Part.h>
#include <kit/RecordList.h>

struct BSAPIResponse;

// A first-level column as the homes show it.
struct ColumnCell
{
    Q_GADGET
    QML_VALUE_TYPE(columnCell)
    Q_PROPERTY(QString name MEMBER name)
    Q_PROPERTY(QString icon MEMBER icon)
    Q_PROPERTY(QString image MEMBER image)
    Q_PROPERTY(QColor ground MEMBER ground)
    Q_PROPERTY(QColor ink MEMBER ink)
    Q_PROPERTY(int style MEMBER style)
    Q_PROPERTY(QStringList headlines MEMBER headlines)
    Q_PROPERTY(bool pointed MEMBER pointed)

public:
    bool operator==(const ColumnCell &) const = default;

    QString name;
    QString icon;
    QString image;
    QColor ground;
    QColor ink;
    int style = 0; // 0 its icon on its colour, else its picture
    QStringList headlines;
    bool pointed = false; // there is news that nobody has seen
};

// The first-level columns, which every home shows in its own way, and the one that the reader has chosen: the
// stored ones at once, the present ones when the platform answers.
class FirstLevelColumns : public QObject
{
    Q_OBJECT
public:
    explicit FirstLevelColumns(QObject *parent);

    QAbstractItemModel *cells() { return &m_cells; }
    int count() const { return int(m_parts.size()); }
    Part part(int row) const { return m_parts.value(row); }
    int rowOf(const QString &partId) const;

    int current() const { return m_current; }
    // Nothing was chosen with -1. Opening a column takes its point away.
    void setCurrent(int row);

    void load();
    // There is nothing to show, because the platform could not be asked.
    bool hasFailed() const { return m_failed; }

Q_SIGNALS:
    void changed();
    void currentChanged();

private:
    void ask();
    void arrived(const BSAPIResponse &response);
    void show(const QList<Part> &parts);
    void redraw();
    void newsCame(const QVariantMap &message);
    void setFailed(bool failed);

    QList<Part> m_parts;
    RecordList<ColumnCell> m_cells;
    int m_current = -1;
    bool m_failed = false;
};
