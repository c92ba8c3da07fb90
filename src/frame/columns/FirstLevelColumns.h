#pragma once

#include <QColor>
#include <core/records/Part.h>
#include <kit/screens/RecordList.h>
#include <memory>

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
    Q_PROPERTY(bool reddish READ isReddish)

public:
    bool operator==(const ColumnCell &) const = default;
    // A red point would not be seen on its ground.
    bool isReddish() const;

    QString name;
    QString icon;
    QString image;
    QColor ground;
    QColor ink;
    int style = 0; // 0 its icon on its colour, 1 its picture above its name, 2 its name on its picture
    QStringList headlines;
    bool pointed = false; // there is news that nobody has seen
};

// The first-level columns, which every home shows in its own way, and the one that the reader has chosen: the
// stored ones at once, the present ones when the platform answers.
class FirstLevelColumns : public QObject
{
    Q_OBJECT
public:
    // Why there are no columns, when there are none.
    enum class State { Asking, Answered, Failed, Offline };

    explicit FirstLevelColumns(QObject *parent);

    QAbstractItemModel *cells() { return &m_cells; }
    int count() const { return int(m_parts.size()); }
    State state() const { return m_state; }

    // -1, and a column without an id, while none is chosen.
    int current() const { return m_current; }
    Part currentPart() const { return m_parts.value(m_current); }
    void setCurrent(int row);
    // The reader's own choice, which takes the column's point away.
    void choose(int row);

    void load();
    void ask();

Q_SIGNALS:
    void changed();
    void stateChanged();
    void currentChanged();
    // The present columns could not be had; the former ones stay.
    void complained(const QString &words);

private:
    void observe();
    void arrived(BSAPIResponse response);
    void failed(const BSAPIResponse &response);
    void show(const QList<Part> &parts);
    void redraw();
    void newsCame(const QVariantMap &message);
    void followReader();
    void setState(State state);
    int rowOf(const QString &partId) const;

    QList<Part> m_parts;
    RecordList<ColumnCell> m_cells;
    int m_current = -1;
    State m_state = State::Asking;
    QString m_reader;                    // for whom the columns are asked; empty for anybody
    QString m_owner;                     // whose the present ones are
    std::unique_ptr<QObject> m_question; // answers to earlier ones die with them
};
