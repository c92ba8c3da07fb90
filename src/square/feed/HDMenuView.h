#pragma once

#include <functional>
#include <kit/screens/ViewController.h>

// What the drop-down menu offers.
struct HDMenuViewChooseDataSource
{
    QStringList titles;
    double tableHeight = 0; // more titles than fit are scrolled
};

// Whom it tells. Without `chooseAtIndex` a tap on a title does nothing.
struct HDMenuViewChooseDelegate
{
    std::function<void(int index)> chooseAtIndex = {};
    std::function<void()> closeView = {}; // it begins to close
};

// The short list that drops down under a title, and dims what lies behind it. Its host keeps and carries it;
// while it is closed it is hidden.
class HDMenuView : public ViewController
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Screens are made in C++")
    Q_PROPERTY(QStringList titles READ titles CONSTANT)
    Q_PROPERTY(double tableHeight READ tableHeight CONSTANT)
    Q_PROPERTY(int duration READ duration CONSTANT)
    // False from the moment in which it begins to close.
    Q_PROPERTY(bool extended READ isExtended NOTIFY extendedChanged)
public:
    static constexpr double rowHeight = 50;

    HDMenuView(const QRectF &frame, HDMenuViewChooseDataSource dataSource, HDMenuViewChooseDelegate delegate,
               QObject *parent = nullptr);

    QStringList titles() const { return m_dataSource.titles; }
    double tableHeight() const { return m_dataSource.tableHeight; }
    static int duration() { return 300; } // milliseconds
    bool isExtended() const { return m_extended; }
    // Until it has finished closing.
    bool isOpen() const { return !isHidden(); }

    // Opens it.
    void initView();
    Q_INVOKABLE void choose(int index);
    Q_INVOKABLE void close();

Q_SIGNALS:
    void extendedChanged();

private:
    HDMenuViewChooseDataSource m_dataSource;
    HDMenuViewChooseDelegate m_delegate;
    bool m_extended = false;
};
