#pragma once

#include <QColor>
#include <QObject>
#include <functional>

class ViewController;

// The wish to talk with an agent of an app's service desk.
struct ServiceDeskChat
{
    using Opened = std::function<void(ViewController *screen)>;
    using Failed = std::function<void()>;

    // Has an agent assigned, writes the first messages into the conversation and hands out its screen; what
    // goes wrong is said in an alert. At least one of the two is called, unless the context is gone, and
    // perhaps before this returns. Without a network a stored conversation opens at once, and the failure
    // follows.
    void open(QObject *context, Opened success, Failed failure) const;

    QString appId;
    QString sceneId;         // empty: the desk chooses
    qint64 conversation = 0; // the stored one that goes on; 0: whichever there is
    QColor color;            // when valid, the chat's new skin
    // A trade opens with a card of its goods.
    bool isTrade = false;
    QString goodsId, title, description, url, tradeImage;
};
