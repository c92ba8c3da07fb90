#pragma once

#include <core/records/HotSpot.h>
#include <kit/Clock.h>
#include <kit/screens/RecordList.h>
#include <kit/screens/ViewController.h>

// The headlines above a column's items. They turn by themselves while the reader looks at them.
class HeadlineBanner : public QObject
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Made in C++")
    Q_PROPERTY(QAbstractItemModel *headlines READ headlines CONSTANT)
    Q_PROPERTY(int count READ count NOTIFY countChanged)
    Q_PROPERTY(int current READ current WRITE setCurrent NOTIFY currentChanged)
public:
    explicit HeadlineBanner(const ViewController &page);

    QAbstractItemModel *headlines() { return &m_headlines; }
    int count() const { return m_headlines.count(); }
    void show(const QList<HotSpot> &headlines);

    int current() const { return m_current; }
    // A record with nothing set while there is none.
    HotSpot currentHeadline() const { return m_headlines.records().value(m_current); }
    // The reader chose it himself: it stays for a full turn.
    void setCurrent(int index);
    void setTurning(bool turning);
    // It does not turn under the reader's finger.
    Q_INVOKABLE void hold(bool held);

Q_SIGNALS:
    void countChanged();
    void currentChanged();
    void headlinesChanged();

private:
    void turn();
    void wait();

    const ViewController &m_page;
    RecordList<HotSpot> m_headlines;
    int m_current = 0;
    bool m_turning = false;
    bool m_held = false;
    ClockTimer m_timer;
};
