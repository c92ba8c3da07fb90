#pragma once

#include <core/records/News.h>
#include <core/widgets/notices/HeldSign.h>
#include <kit/screens/ViewController.h>

struct BSAPIResponse;

// Opens an item of which a list does not know whether it is an article or a photo set: asks the platform, and
// pushes the one or the other. One at a time.
class ItemOpener : public QObject
{
    Q_OBJECT
public:
    // The screen's navigation shows the item, and the screen keeps the one web page that all its articles
    // borrow. With a text, a sign says so while the platform is asked; the way back stays free.
    explicit ItemOpener(ViewController *screen, const QString &waitingText = {});

    void open(const News &news);
    // Nothing opens any more.
    void cancel();
    bool isWaiting() const { return m_waiting; }

Q_SIGNALS:
    void waitingChanged();
    void aboutToOpen();
    // The words tell why, as the service or the call has them.
    void failed(const QString &complaint);

private:
    void setWaiting(bool waiting);
    void newsStatusWithNewsIdCallback(const News &news, const BSAPIResponse &response);
    ViewController *article(const News &news);

    ViewController *m_screen;
    QString m_waitingText;
    HeldSign m_sign;
    bool m_waiting = false;
};
