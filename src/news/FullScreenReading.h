#pragma once

// Decides when the bars above a list make room: on the way down they go, on the way up they come back. The
// reader can turn it off in the settings.
class FullScreenReading
{
public:
    // Answers whether the bars are hidden now.
    bool scrolled(double offset, double contentHeight, double pageHeight);
    bool isHidden() const { return m_hidden; }
    void showBars();

private:
    void move(double offset);

    double m_last = 0;
    bool m_hidden = false;
};
