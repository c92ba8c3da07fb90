#pragma once

#include <kit/screens/ViewController.h>

// How far the uploads have come, over the window, with a button that closes it. While it shows, the screen
// that started them takes no touches.
class UploadPopUp : public ViewController
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Screens are made in C++")
    Q_PROPERTY(double progress READ progress NOTIFY progressChanged)
    Q_PROPERTY(QString label READ label NOTIFY progressChanged)
public:
    // Has its views compiled off the main thread, while the reader still chooses: the first time, that takes
    // longer than a frame.
    static void prepare(const ViewController *screen);
    // It belongs to the key window, and there is none without that.
    static UploadPopUp *show(ViewController *locked);
    ~UploadPopUp() override;

    double progress() const { return m_progress; }
    void setProgress(double fraction);
    QString label() const { return u"%1%"_s.arg(qRound(m_progress * 100)); }

Q_SIGNALS:
    void progressChanged();
    void closeWanted();

protected:
    void viewWillDisappear() override { unlock(); }

private:
    UploadPopUp();
    void unlock();

    QPointer<ViewController> m_shield;
    double m_progress = 0;
};
