#pragma once

#include <QUrl>
#include <core/records/AdNews.h>
#include <kit/Clock.h>
#include <kit/screens/ViewController.h>

class PhoneWindow;

// The cover of the app's start: the launch image, and then the launch advertisement if it comes in time. It
// takes itself off the window.
class LaunchSplash : public ViewController
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Screens are made in C++")
    Q_PROPERTY(QUrl startPicture MEMBER m_startPicture CONSTANT)
    Q_PROPERTY(bool showing READ isShowing NOTIFY shown)
    Q_PROPERTY(QUrl picture MEMBER m_picture NOTIFY shown)
    Q_PROPERTY(QString words READ words NOTIFY shown)
    Q_PROPERTY(bool takesTap READ takesTap NOTIFY shown)
    Q_PROPERTY(bool countsDown READ countsDown CONSTANT)
    Q_PROPERTY(int adMaxShowTime MEMBER m_adMaxShowTime NOTIFY ticked)
public:
    enum class Manner {
        Countdown, // waits so long for an advertisement, which then has three seconds and can be skipped
        Duration,  // stays so long, whatever comes
    };

    // Lays itself over the window; its time counts from now.
    LaunchSplash(PhoneWindow *window, Manner manner, double seconds, const QUrl &startPicture = {});

    // For the reader and the type that the facade was given.
    void ask();
    bool wasAsked() const { return m_wasAsked; }
    void raise();

    bool isShowing() const { return !m_picture.isEmpty(); }
    QString words() const { return m_ADDic.content; }
    bool takesTap() const { return !m_ADDic.URL.isEmpty(); }
    bool countsDown() const { return m_manner == Manner::Countdown; }

    Q_INVOKABLE void skipBtnClicked() { end(); }
    Q_INVOKABLE void startADClicked();

Q_SIGNALS:
    void shown();
    void ticked();

private:
    void offersArrived(const QList<AdNews> &offers);
    void show(const QString &file);
    void nothingToShow();
    void timeIsUp();
    void changeADTime();
    void end();

    PhoneWindow *m_window;
    const Manner m_manner;
    QUrl m_startPicture;
    QUrl m_picture;
    AdNews m_ADDic;
    ClockTimer m_startADTimer;
    ClockTimer m_countdown;
    int m_adMaxShowTime = 3;     // seconds
    bool m_isShowStartAD = true; // an advertisement would still be shown
    bool m_wasAsked = false;
};
