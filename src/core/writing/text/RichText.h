#pragma once

#include "Emoticons.h"

#include <QObject>
#include <QtQmlIntegration/qqmlintegration.h>
#include <kit/text/TextMeasurer.h>

// A text as readers see it: codes of emoticons are pictures, web addresses are links, names are coloured, and
// everything else stands as it was written: no markup is ever read. RichTextView draws the very lines that
// are measured here.
class RichText
{
    Q_GADGET
    QML_VALUE_TYPE(richText)
    Q_PROPERTY(QString plain READ plain)
public:
    bool operator==(const RichText &) const = default;

    // What somebody wrote.
    RichText &add(const QString &written,
                  const QList<EmoticonTable> &emoticons = EmoticonTable::forComments());
    // In the colour of names, with so many points of room behind it.
    RichText &addName(const QString &name, double roomBehind = 0);
    // The last step: how high it is in a width.
    RichText &measure(double width, double pixelSize);

    QString plain() const { return m_plain; }
    QSizeF size() const { return m_size; }
    double height() const { return m_size.height(); }
    std::unique_ptr<QTextLayout> lines() const;
    // The address of which this character is a part; a null text for any other.
    QString linkAt(int position) const;

private:
    void append(const QString &text, const QTextCharFormat &format);
    TextMeasurer::Style style() const
    {
        return {.pixelSize = m_pixelSize, .wrap = TextMeasurer::Wrap::Prose, .formats = m_formats};
    }

    QString m_plain;
    QList<QTextLayout::FormatRange> m_formats;
    QSizeF m_size{0, 0};
    double m_pixelSize = 0;
};
