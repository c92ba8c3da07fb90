#pragma once

#include <QColor>
#include <QMarginsF>
#include <QObject>
#include <QQmlEngine>
#include <QQmlListProperty>
#include <QRectF>
#include <functional>

// One part of a navigation bar: the title, a button, or a place that can be touched.
class NavPart : public QObject
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Made by CustomNav")
    Q_PROPERTY(QRectF frame MEMBER frame CONSTANT)
    Q_PROPERTY(QRectF pictureFrame READ pictureFrame CONSTANT)
    Q_PROPERTY(bool title READ isTitle CONSTANT)
    Q_PROPERTY(bool leftAligned MEMBER leftAligned CONSTANT)
    Q_PROPERTY(bool button READ isButton NOTIFY changed)
    Q_PROPERTY(QString name READ name NOTIFY changed)
    Q_PROPERTY(QString text READ text NOTIFY changed)
    Q_PROPERTY(QString detail READ detail NOTIFY changed)
    Q_PROPERTY(QString picture READ picture NOTIFY changed)
    Q_PROPERTY(bool hidden READ isHidden NOTIFY changed)
    Q_PROPERTY(bool enabled READ isEnabled NOTIFY changed)
    Q_PROPERTY(bool dotted READ isDotted NOTIFY changed)
public:
    QRectF frame;
    QMarginsF insets;
    int tag = 0;
    bool leftAligned = false;
    QString label; // names a part that shows a picture of the screen's own choice
    QString selectedPicture;
    std::function<void()> action;

    bool isTitle() const;
    bool isButton() const { return !isTitle() || action; }
    // For people who cannot see it, and for tests.
    QString name() const;
    QRectF pictureFrame() const;
    QString text() const { return m_text; }
    // Smaller words behind the title.
    QString detail() const { return m_detail; }
    QString picture() const { return m_selected ? selectedPicture : m_picture; }
    bool isHidden() const { return m_hidden; }
    bool isEnabled() const { return m_enabled; }
    bool isSelected() const { return m_selected; }
    bool isDotted() const { return m_dotted; }

    void setText(const QString &text) { change(m_text, text); }
    void setDetail(const QString &detail) { change(m_detail, detail); }
    void setPicture(const QString &picture) { change(m_picture, picture); }
    void setHidden(bool hidden) { change(m_hidden, hidden); }
    void setEnabled(bool enabled) { change(m_enabled, enabled); }
    void setSelected(bool selected) { change(m_selected, selected); }
    void setDotted(bool dotted) { change(m_dotted, dotted); }
    Q_INVOKABLE void press();

Q_SIGNALS:
    void changed();

private:
    template <typename T>
    void change(T &member, const T &value)
    {
        if (std::exchange(member, value) != value) Q_EMIT changed();
    }

    QString m_text;
    QString m_detail;
    QString m_picture;
    bool m_hidden = false;
    bool m_enabled = true;
    bool m_selected = false;
    bool m_dotted = false;
};

// The bar at the top of most screens: a title and up to four buttons, on the theme's colour or another. A
// screen builds its bar once, shows it with CustomNavBar, and finds its parts by their tags. An empty action
// leaves its button out.
class CustomNav : public QObject
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Made in C++")
    Q_PROPERTY(QColor color READ color NOTIFY colorChanged)
    Q_PROPERTY(bool white READ isWhite NOTIFY colorChanged)
    Q_PROPERTY(QColor ink READ ink NOTIFY colorChanged)
    Q_PROPERTY(QColor titleInk READ titleInk NOTIFY colorChanged)
    Q_PROPERTY(QColor accent READ accent NOTIFY colorChanged)
    Q_PROPERTY(QQmlListProperty<NavPart> parts READ parts CONSTANT)
public:
    using Action = std::function<void()>;
    enum Tag { Title = 3000, Right, Chat, Back, Center, Close, Third, Fourth };
    struct Button
    {
        Action action;
        QString text;
        bool hidden = false;
        QString picture = {}; // a right button shows this named picture, and its text only names it
        bool enabled = true;
    };

    static CustomNav *customNav(const QString &title, QObject *owner);
    static CustomNav *moreDetailCustomNav(const QString &title, QObject *owner, const QString &leftPicture,
                                          Action left);
    // With the praise button when there is a right action.
    static CustomNav *newsDetailCustomNav(const QString &title, QObject *owner, Action left, Action right);
    // With praise and chat buttons, hidden until the screen shows them.
    static CustomNav *newsDetailCustomNav(const QString &title, QObject *owner, Action left, Action right,
                                          Action chat);
    static CustomNav *defaultCustomNav(const QString &title, QObject *owner, Action left,
                                       const Button &right);
    static CustomNav *menuCommonCustomNav(const QString &title, QObject *owner, const Button &left,
                                          const Button &right);
    static CustomNav *commonCustomNav(const QString &title, QObject *owner, const Button &left,
                                      const Button &right);
    static CustomNav *commonCustomNav(const QString &title, QObject *owner, const Button &left,
                                      const Button &center, const Button &right);
    // Back, "关闭", and two blank buttons that the screen dresses itself.
    static CustomNav *commonCustomNavWithClose(const QString &title, QObject *owner, const Button &back,
                                               const Button &close, bool thirdHidden, bool fourthHidden);

    // These two shape the title before the bar is shown. With an arrow behind it, which points up while the
    // title is selected:
    void makeTitleTappable(Action action);
    // At the left, as a part of the way back:
    void putTitleBesideBack();

    QColor color() const { return m_color; }
    // Of this bar alone. An invalid colour is the theme's.
    void setColor(const QColor &color);
    bool isWhite() const { return m_color.rgba() == qRgb(255, 255, 255); }
    // Of its words and signs: black on a white bar, else white.
    QColor ink() const { return isWhite() ? Qt::black : Qt::white; }
    // The title can have a colour of its own, but not on a white bar.
    QColor titleInk() const { return m_titleColor.isValid() && !isWhite() ? m_titleColor : ink(); }
    void setTitleColor(const QColor &color);
    // For the buttons of the screen below it: the bar's colour, unless that is white.
    QColor accent() const;
    // None when the bar has no part with this tag.
    NavPart *part(int tag) const;
    void setTitle(const QString &title) { part(Title)->setText(title); }
    void setBackEnabled(bool enabled);
    QQmlListProperty<NavPart> parts() { return {this, &m_parts}; }

Q_SIGNALS:
    void colorChanged();

private:
    explicit CustomNav(QObject *owner);
    NavPart *add(int tag, const QRectF &frame, Action action = {});
    void addTitle(const QString &title, double width = 200);
    NavPart *addBack(const Button &left, int tag = 0, double touchWidth = 44);
    NavPart *addText(int tag, double x, double width, const Button &button);
    void addRight(double x, double width, const Button &button);
    NavPart *addPraise(const QRectF &frame, const QMarginsF &insets, Action action);

    QColor m_color;
    QColor m_titleColor;
    QList<NavPart *> m_parts;
};
