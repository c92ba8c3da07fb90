#pragma once

#include <QObject>
#include <optional>

// Decides when the bars above a list make room: on the way down they go, on the way up they come back. The
// reader can turn it off in the settings.
class FullScreenReading : public QObject
{
    Q_OBJECT
public:
    bool isHidden() const { return m_hidden; }
    // The bars stay until the list has moved up behind them.
    void setBarsHeight(double height) { m_barsHeight = height; }
    // The position tells the direction. The offset from the list's beginning cannot: further down it is a
    // guess that the list corrects as it goes.
    void scrolled(double position, double offset, bool atEnd);
    // For another list, wherever that stands.
    void showBars();

Q_SIGNALS:
    void changed();

private:
    void setHidden(bool hidden);

    double m_barsHeight = 0;
    std::optional<double> m_last;
    bool m_hidden = false;
};
