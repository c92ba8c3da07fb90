#pragma once

#include "RichText.h"

// The text blocks of comments and their replies, wherever they stand. Somebody without a name is "匿名"; a
// long name is cut, and takes exactly 75 points.
namespace CommentText {

constexpr double pixelSize = 15;
constexpr double widestName = 75;
constexpr double commentWidth = 260, replyWidth = 236;

// What differs between the screens.
struct Form
{
    double width = commentWidth;
    double labelExtra = 1; // between the name and its colon
};

// "name: text"
RichText comment(const QString &name, const QString &content, const Form &form = {});
// "name 回复 other name : text"
RichText reply(const QString &name, const QString &to, const QString &content);

} // namespace CommentText
