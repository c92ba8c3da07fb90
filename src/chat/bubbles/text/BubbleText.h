#pragma once

#include "NobOHAttributedLabel.h"

#include <chat/bubbles/records/SysPresenter.h>

// What a bubble says, measured: what is measured here is what its label draws. Nobody's words are taken for
// markup.
namespace BubbleText {

constexpr double widest = 200;

RichText plain(const QString &text, const QColor &color = Qt::black);
// No link is underlined. A mention that lies within the text is a link of the kind Name.
RichText withMentions(const QString &text, const QList<SysPresenter> &mentions);
// Of those that the text was made with, the one that stands at this place of it.
std::optional<SysPresenter> mentionAt(qsizetype place, const RichText &text,
                                      const QList<SysPresenter> &mentions);
// "你好,…上线啦!", with the name as a link.
RichText signIn(const QString &text);
bool tellsOfSignIn(const QString &text);

// These fill and size a label from a text that is escaped already.
void creatAttributedLabel(const QString &escaped, NobOHAttributedLabel &label);
void creatAttributedLabel(const QString &escaped, NobOHAttributedLabel &label,
                          const QList<SysPresenter> &mentions, const QString &written);

} // namespace BubbleText
