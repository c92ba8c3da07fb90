#pragma once

#include "PadStyle.h"

#include <kit/screens/ViewController.h>

class GrowingField;

// Pages of emoticons with a delete key, and as its style says with tabs, recent ones and a send button. It is
// a field's input view, or a child of whoever places it. It knows no text: it says what is tapped.
class EmoticonPad : public ViewController
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Made in C++")
    Q_PROPERTY(PadStyle style READ style CONSTANT)
    Q_PROPERTY(int set READ set NOTIFY setChanged)
    Q_PROPERTY(QStringList pictures READ pictures NOTIFY setChanged)
    Q_PROPERTY(int pageCount READ pageCount NOTIFY setChanged)
    Q_PROPERTY(QStringList tabs READ tabs CONSTANT)
    Q_PROPERTY(bool hasRecents READ hasRecents CONSTANT)
    Q_PROPERTY(bool sendEnabled READ isSendEnabled NOTIFY sendEnabledChanged)
    // The place of the emoticon that shows its tip; -1 without one.
    Q_PROPERTY(int held READ held NOTIFY heldChanged)
public:
    enum class Insertion { AtCaret, AtEnd };
    static constexpr int recentSet = 0, firstTable = 1;

    explicit EmoticonPad(PadStyle style, QObject *parent = nullptr);

    // From now on its keys edit this field, and its send button is the field's.
    void serve(GrowingField *field, Insertion insertion);

    const PadStyle &style() const { return m_style; }
    // The set on display: 0 the recent ones, then the tables from 1 on.
    int set() const { return m_set; }
    const QList<Emoticon> &shown() const { return m_shown; }
    QStringList pictures() const;
    int pageCount() const;
    // One picture for each table.
    QStringList tabs() const;
    bool hasRecents() const { return !m_style.recentsFile.isEmpty(); }
    bool isSendEnabled() const { return m_sendEnabled; }
    void setSendEnabled(bool enabled);

    // Places count the emoticons on display from 0. Frames and points are those of the row of pages.
    Q_INVOKABLE QRectF frameOf(int place) const;
    // -1 between the emoticons.
    Q_INVOKABLE int placeAt(const QPointF &point) const;
    Q_INVOKABLE QString nameAt(int place) const { return m_shown.value(place).name; }

    Q_INVOKABLE void showSet(int set);
    Q_INVOKABLE void choose(int place);
    Q_INVOKABLE void pressDelete() { Q_EMIT deleted(); }
    Q_INVOKABLE void pressSend();
    // A finger that is held down is over this place, or over none (-1). Letting go chooses what it is over.
    int held() const { return m_held; }
    Q_INVOKABLE void hold(int place);
    Q_INVOKABLE void letGo();

Q_SIGNALS:
    void setChanged();
    void sendEnabledChanged();
    void heldChanged();
    void inserted(const QString &code);
    void deleted();
    void sendPressed();
    // For the view: it is to turn to this page, counted from 0.
    void pageWanted(int page);

private:
    QList<Emoticon> recents() const;
    QString recentsPath() const;
    void remember(const QString &name);

    PadStyle m_style;
    QStringList m_recent; // names, the newest last
    QList<Emoticon> m_shown;
    int m_set = firstTable;
    int m_held = -1;
    bool m_sendEnabled = false;
};
