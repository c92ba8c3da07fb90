#pragma once

#include "CommentSender.h"

#include <core/writing/input/InputBoxView.h>

// What is being written in a screen's comment bar, and for whom. It brings back a text that was kept for the
// target when the bar opens empty, and keeps the one that is left behind when the screen goes or the app
// ends. What came back stays on the disk until it is sent or the reader has emptied the field. Another user
// finds an empty bar; who has only just logged in goes on writing.
class CommentComposer : public QObject
{
    Q_OBJECT
public:
    // It begins with a new comment on this item.
    explicit CommentComposer(const QString &newsId);
    ~CommentComposer() override;

    void setBar(InputBoxView *bar);
    const CommentTarget &target() const { return m_target; }
    // What stands in the bar is meant for this target from now on.
    void redirect(const CommentTarget &target);
    // What stands in the bar for another target waits until the reader returns to that one.
    void turnTo(const CommentTarget &target);
    // Opens the keyboard.
    void open();
    // To the target, with the bar's place. Nobody is told when the composer has gone meanwhile.
    void send(const QString &text, const CommentSender::Words &words, CommentSender::Sent sent);

private:
    void keepText();
    void putTextAway();
    void restoreText();
    void followUser();

    QPointer<InputBoxView> m_bar;
    CommentTarget m_target;
    QString m_key;     // the writer's, for this target
    QString m_written; // outlives the bar
    KeptText m_kept;   // what came back into the bar
};
