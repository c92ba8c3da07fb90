#pragma once

#include <QColor>

// The colour of the coin screens' bars: that of the host which opened the last of them.
class GoldModuleCommHelp
{
public:
    static GoldModuleCommHelp &shareInstance()
    {
        static GoldModuleCommHelp help;
        return help;
    }

    void setGMNavColor(const QColor &color) { m_color = color; }
    // Invalid before the first host.
    QColor GMNavColor() const { return m_color; }
    // Red in its place.
    QColor getGMNavColor() const { return m_color.isValid() ? m_color : QColor(Qt::red); }
    // The login screens' style of that colour, be it a theme's or the plain one; red's for any other.
    int faceStyle() const;

private:
    QColor m_color;
};
