#pragma once

#include <core/widgets/bar/CustomNav.h>
#include <kit/screens/RecordList.h>
#include <kit/screens/ViewController.h>

// A row of the menu below.
struct TitleMenuRow
{
    Q_GADGET
    QML_VALUE_TYPE(titleMenuRow)
    Q_PROPERTY(QString text MEMBER text)
    Q_PROPERTY(QString picture MEMBER picture)
    Q_PROPERTY(bool current MEMBER current)
public:
    bool operator==(const TitleMenuRow &) const = default;

    QString text;
    QString picture;
    bool current = false;
};

// The list that drops down under the title of the coin home and of the records, and leads from one to the
// other. It lies over the window, dims what is below the bar, and bars the way back until it is closed. Its
// screen makes the title tappable and has every tap call `toggle`; it closes with that screen.
class TitleMenu : public ViewController
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Screens are made in C++")
    Q_PROPERTY(QAbstractItemModel *rows READ rows CONSTANT)
    Q_PROPERTY(double rowHeight READ rowHeight CONSTANT)
public:
    enum Place { Coins, Records }; // in the order of the rows

    // `chosen` hears of every tap on a row, also on that of the present place, and closes the menu if it is
    // to close.
    TitleMenu(Place here, double rowHeight, CustomNav *nav, ViewController *screen,
              std::function<void(Place)> chosen);

    QAbstractItemModel *rows() { return &m_rows; }
    double rowHeight() const { return m_rowHeight; }
    bool isOpen() const { return m_isOpen; }
    Q_INVOKABLE void toggle() { setOpen(!m_isOpen); }
    void close() { setOpen(false); }
    Q_INVOKABLE void choose(int row);

private:
    void setOpen(bool open);

    RecordList<TitleMenuRow> m_rows;
    double m_rowHeight;
    CustomNav *m_nav;
    std::function<void(Place)> m_chosen;
    bool m_isOpen = false;
};
