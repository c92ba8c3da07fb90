#pragma once

#include <core/writing/text/Emoticons.h>
#include <kit/screens/ViewController.h>

// The board that takes the keyboard's place: pages of emoticons in several sets, the ones used last among
// them, and a delete key. It knows no text; the bar that shows it applies what is tapped.
class FaceBoard : public ViewController
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Made in C++")
    Q_PROPERTY(int numb READ numb NOTIFY setChanged)
    Q_PROPERTY(QStringList pictures READ pictures NOTIFY setChanged)
    Q_PROPERTY(int pageCount READ pageCount NOTIFY setChanged)
    Q_PROPERTY(QStringList tabs READ tabs CONSTANT)
public:
    static constexpr int onPage = 28;
    static constexpr int recentSet = 0, firstTable = 1;

    explicit FaceBoard(const QList<EmoticonTable> &tables, QObject *parent = nullptr);

    // The set on display: 0 the recent ones, then the tables from 1 on.
    int numb() const { return m_numb; }
    QStringList pictures() const;
    int pageCount() const { return int(m_shown.size()) / onPage + 1; }
    // One picture for each table.
    QStringList tabs() const;

    Q_INVOKABLE void emjButAction(int set);
    // The emoticon at this place, counted from 0.
    Q_INVOKABLE void faceButton(int place);
    Q_INVOKABLE void backFace() { Q_EMIT deleted(); }

Q_SIGNALS:
    void setChanged();
    void inserted(const QString &code);
    void deleted();

private:
    QString codeOf(const QString &name) const;
    void remember(const QString &name);

    QList<EmoticonTable> m_tables;
    QStringList m_recent; // names, the newest last
    QStringList m_shown;  // names in the order of the grid
    int m_numb = recentSet;
};
