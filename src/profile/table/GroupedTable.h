#pragma once

#include <QColor>
#include <QtQmlIntegration/qqmlintegration.h>
#include <functional>
#include <kit/screens/RecordList.h>

// One row of a grouped table. Its title names it.
struct TableRow
{
    Q_GADGET
    QML_VALUE_TYPE(tableRow)
    Q_PROPERTY(QString title MEMBER title)
    Q_PROPERTY(QString icon MEMBER icon)
    Q_PROPERTY(QString detail MEMBER detail)
    Q_PROPERTY(bool hasArrow MEMBER hasArrow)
    Q_PROPERTY(bool hasSwitch READ hasSwitch)
    Q_PROPERTY(bool on MEMBER on)
    Q_PROPERTY(bool acts READ acts)
    Q_PROPERTY(bool beginsSection MEMBER beginsSection)
    Q_PROPERTY(bool endsSection MEMBER endsSection)
    Q_PROPERTY(QString footer MEMBER footer)
    Q_PROPERTY(double footerHeight MEMBER footerHeight)
public:
    using Action = std::function<void()>;

    // Leads to another screen.
    static TableRow link(const QString &title, const Action &action, const QString &icon = {})
    {
        return {.title = title, .action = action, .icon = icon, .hasArrow = true};
    }
    bool hasSwitch() const { return !setting.isEmpty(); }
    bool acts() const { return bool(action); }

    QString title;
    Action action = {};
    QString icon = {};
    QString detail = {};
    QString setting = {}; // the key of the user defaults that its switch shows and writes
    bool hasArrow = false;
    // Words below the last row of a section.
    QString footer = {};
    double footerHeight = 0;
    // The table sets these.
    bool on = false;
    bool beginsSection = false, endsSection = false;
};

// What tells one grouped table from another.
struct TableStyle
{
    Q_GADGET
    QML_VALUE_TYPE(tableStyle)
    Q_PROPERTY(double rowHeight MEMBER rowHeight)
    Q_PROPERTY(double headerHeight MEMBER headerHeight)
    Q_PROPERTY(double footerHeight MEMBER footerHeight)
    Q_PROPERTY(int detailSize MEMBER detailSize)
    Q_PROPERTY(QColor detailColor MEMBER detailColor)
    Q_PROPERTY(QColor rowColor MEMBER rowColor)
    Q_PROPERTY(QColor pressedColor MEMBER pressedColor)
    Q_PROPERTY(QColor ink MEMBER ink)
    Q_PROPERTY(bool bounces MEMBER bounces)
public:
    double rowHeight = 44;
    double headerHeight = 10, footerHeight = 0; // of each section
    int detailSize = 15;
    QColor detailColor = Qt::gray;
    QColor rowColor = Qt::white;
    QColor pressedColor = QColor(0xdddddd);
    QColor ink = QColor(0x232323);
    bool bounces = true;
};

// Rows in sections, each with an arrow, a detail or a switch. GroupedTableView shows it.
class GroupedTable : public QObject
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Made in C++")
    Q_PROPERTY(TableStyle style MEMBER m_style CONSTANT)
    Q_PROPERTY(QAbstractItemModel *rows READ rows CONSTANT)
public:
    explicit GroupedTable(const TableStyle &style, QObject *owner);

    QAbstractItemModel *rows() { return &m_rows; }
    void addSection(QList<TableRow> rows);
    QString detail(const QString &title) const;
    void setDetail(const QString &title, const QString &detail);

    Q_INVOKABLE void choose(const QString &title);
    // Stores "1" or "0" at once.
    Q_INVOKABLE void toggle(const QString &title);

private:
    int placeOf(const QString &title) const;

    TableStyle m_style;
    RecordList<TableRow> m_rows;
};
