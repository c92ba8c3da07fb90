#pragma once

#include <frame/columns/FirstLevelColumns.h>
#include <kit/screens/ViewController.h>

// A home without a drawer: all first-level columns at once, on the picture that the platform sends. Each
// opens on a screen of its own.
class ColumnHomeViewController : public ViewController
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Screens are made in C++")
    Q_PROPERTY(QAbstractItemModel *columns READ columns CONSTANT)
    Q_PROPERTY(QString background READ background NOTIFY backgroundChanged)
public:
    ColumnHomeViewController(const QString &view, FirstLevelColumns &columns, QObject *keeper);

    QAbstractItemModel *columns() const { return m_columns.cells(); }
    QString background() const;
    Q_INVOKABLE void open(int row);

Q_SIGNALS:
    void backgroundChanged();

protected:
    void viewWillAppear() override;

private:
    void askForBackground();
    void setBackground(const QString &address);

    FirstLevelColumns &m_columns;
    bool m_hasAskedForBackground = false; // and was not left without an answer
};
