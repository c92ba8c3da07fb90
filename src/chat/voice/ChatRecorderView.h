#pragma once

#include <kit/screens/Viewable.h>

// The overlay of one hold: how loud the voice is and how long it may go on, or why it will not be sent.
class ChatRecorderView : public Viewable
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Made in C++")
    Q_PROPERTY(Face face READ face NOTIFY changed)
    Q_PROPERTY(int level READ level NOTIFY changed)
    Q_PROPERTY(QString countDownLabel READ countDownLabel NOTIFY changed)
public:
    enum class Face { Level, Cancel, TooShort };
    Q_ENUM(Face)

    ChatRecorderView() : Viewable(u"News/Chat/RecorderOverlay.qml"_s) {}

    Face face() const { return m_face; }
    // From 0 to 8.
    int level() const { return m_level; }
    QString countDownLabel() const { return m_countDownLabel; }
    bool isCancell() const { return m_face == Face::Cancel; }

    void restoreDisplay();
    void updateMetersByAvgPower(double decibels);
    void showSecondsLeft(int seconds);
    void setIsCancell(bool cancels);
    void showTooShort();

Q_SIGNALS:
    void changed();

private:
    QString m_countDownLabel;
    Face m_face = Face::Level;
    int m_level = 0;
};
