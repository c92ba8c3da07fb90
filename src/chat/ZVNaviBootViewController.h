#pragma once

#include <QColor>
#include <kit/screens/ViewController.h>

// How the bar of a chat screen looks; ChatBar.qml draws it.
struct ChatBarLook
{
    Q_GADGET
    QML_VALUE_TYPE(chatBarLook)
    Q_PROPERTY(bool shown MEMBER shown)
    Q_PROPERTY(QColor color MEMBER color)
    Q_PROPERTY(QColor titleColor MEMBER titleColor)
    Q_PROPERTY(int titleSize MEMBER titleSize)
    Q_PROPERTY(QRectF titleFrame MEMBER titleFrame)
    Q_PROPERTY(bool hasBack MEMBER hasBack)
public:
    // The title gets just the room that it needs, in the middle.
    void measureTitle(const QString &title);
    // The same in the larger, light letters that a conversation has.
    void useConversationTitle(const QString &title);
    bool operator==(const ChatBarLook &) const = default;

    bool shown = true;
    QColor color;
    QColor titleColor = Qt::black;
    int titleSize = 21;
    QRectF titleFrame{45, 20, 230, 44};
    bool hasBack = true;
};

// A screen of the chat: a bar in the skin colour with the screen's title and a way back.
class ZVNaviBootViewController : public ViewController
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Screens are made in C++")
    Q_PROPERTY(ChatBarLook naviBarView READ naviBarView NOTIFY naviBarViewChanged)
public:
    explicit ZVNaviBootViewController(const QString &viewFile, QObject *parent = nullptr);

    ChatBarLook naviBarView() const { return m_bar; }
    // Pops the screen; the only one of a navigation takes that off whatever it lies over.
    Q_INVOKABLE virtual void backAction();

Q_SIGNALS:
    void naviBarViewChanged();

protected:
    void viewDidLoad() override;
    void changeBar(const std::function<void(ChatBarLook &)> &change);
    void pop(bool animated);
    // Takes its whole navigation off whatever that lies over.
    void dismiss();

private:
    ChatBarLook m_bar;
};
