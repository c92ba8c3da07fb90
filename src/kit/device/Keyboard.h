#pragma once

#include <kit/screens/ViewController.h>

// The phone's keyboard: it shows itself when a text field gets the focus and hides when the field loses it. A
// desktop has keys of its own, so that the keyboard takes no room, unless a field puts a view of the app in
// its place.
class Keyboard : public QObject
{
    Q_OBJECT
    QML_ELEMENT
    QML_SINGLETON
    Q_PROPERTY(bool shown READ isShown NOTIFY changed)
    Q_PROPERTY(double height READ height NOTIFY changed)
    Q_PROPERTY(ViewController *inputView READ inputView NOTIFY changed)
public:
    static Keyboard &instance();
    static Keyboard *create(QQmlEngine *, QJSEngine *) { return &instance(); }

    bool isShown() const { return m_shown; }
    // Of the window that the keyboard, or the view in its place, covers when it is shown.
    double height() const { return m_inputView ? m_inputView->frame().height() : m_ownHeight; }
    ViewController *inputView() const { return m_inputView; }
    // The text field that has the focus; none without a window.
    QQuickItem *field() const { return m_field; }
    // Tests give it the height that it has on a phone: 216.
    void setOwnHeight(double height) { m_ownHeight = height; }

    // What an input method is still composing in the field becomes text as it stands.
    void commitComposition();
    // Takes the focus from the text field that has it; nothing that it shows is lost.
    void dismiss();
    // What the focus does by itself; without a window tests do it.
    void show(ViewController *inputView = nullptr);
    void hide();

Q_SIGNALS:
    void willShow(double height);
    void willHide(double height);
    // Also when the keyboard stays and serves another field.
    void changed();

protected:
    bool eventFilter(QObject *field, QEvent *event) override;

private:
    Keyboard();
    void follow(QObject *focus);
    void enter(const QString &text);

    QPointer<QQuickItem> m_field;
    QPointer<ViewController> m_inputView;
    double m_ownHeight = 0;
    bool m_shown = false;
};

// Puts a screen in the keyboard's place for one text field, as high as the screen's frame:
// `TextInput { InputView.screen: … }`.
class InputView : public QObject
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to a text field")
    QML_ATTACHED(InputView)
    Q_PROPERTY(ViewController *screen READ screen WRITE setScreen NOTIFY screenChanged)
public:
    explicit InputView(QObject *field) : QObject(field) {}
    static InputView *qmlAttachedProperties(QObject *field) { return new InputView(field); }

    ViewController *screen() const { return m_screen; }
    void setScreen(ViewController *screen);

Q_SIGNALS:
    void screenChanged();

private:
    QPointer<ViewController> m_screen;
};
