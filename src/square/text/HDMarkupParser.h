#pragma once

#include <core/writing/text/MarkupParser.h>

// Reads the markup of a post or a comment.
class HDMarkupParser : public MarkupParser
{
public:
    // The ink of the text that follows.
    QString font() const { return ink.face; }
    void setFont(const QString &name) { ink.face = name; }
    QColor color() const { return ink.color; }
    void setColor(const QColor &color) { ink.color = color; }
    QColor strokeColor() const { return ink.strokeColor; }
    void setStrokeColor(const QColor &color) { ink.strokeColor = color; }
    float strokeWidth() const { return ink.strokeWidth; }
    void setStrokeWidth(float width) { ink.strokeWidth = width; }
    void setImages(const QList<RichImage> &records) { images = records; }
};
