#pragma once

#include <QObject>
#include <QString>
#include <QtQmlIntegration/qqmlintegration.h>

// A text as readers see it: codes of emoticons are pictures, web addresses are links, names are coloured, and
// everything else stands as it was written. RichTextView shows it in the layout in which it is measured here.
struct RichText
{
    Q_GADGET
    QML_VALUE_TYPE(richText)
    Q_PROPERTY(QString markup MEMBER markup)
    Q_PROPERTY(double height MEMBER height)
    Q_PROPERTY(double width MEMBER width)
    Q_PROPERTY(double pixelSize MEMBER pixelSize)
public:
    bool operator==(const RichText &) const = default;

    // What somebody wrote.
    RichText &add(const QString &written);
    RichText &addName(const QString &name);
    // Opens one of its links in the app's browser.
    Q_INVOKABLE void open(const QString &link) const;
    // The last step: how high it is in a width.
    RichText &measure(double width, double pixelSize = 15);

    QString plain; // what is measured
    QString markup;
    double height = 0;
    double width = 0;
    double pixelSize = 15;

private:
    void addLiterally(const QString &text);
};

// The text blocks of comments and their replies.
namespace CommentText {

// Somebody without a name is "匿名"; a long name is cut to 75 points.
QString shownName(const QString &name);
// "name: text"
RichText comment(const QString &name, const QString &content, double width = 260);
// "name 回复 other name : text"
RichText reply(const QString &name, const QString &to, const QString &content, double width = 236);

} // namespace CommentText
