#include "CommentComposer.h"

#include <core/state/PresentUser.h>
#include <kit/device/AppState.h>

// Screens are deleted by the event loop, so those that are open when the app ends never are. What stands in
// the bar stays held, for its writer may come back and go on.
CommentComposer::CommentComposer(const QString &newsId)
    : m_target{newsId}, m_key(KeptText::claim(m_target.key()))
{
    AppState::whenResignsActive(this, [this] { m_kept.keep(m_key, m_written); });
    PresentUser::follow(this, [this] { followUser(); });
}

CommentComposer::~CommentComposer() { keepText(); }

void CommentComposer::keepText()
{
    m_kept.keep(m_key, m_written);
    m_kept.release();
}

void CommentComposer::putTextAway()
{
    if (!m_bar) return keepText();
    m_bar->commitComposition();
    keepText();
    m_bar->setText({});
}

void CommentComposer::followUser()
{
    const bool wasGuest = m_key == m_target.key();
    const QString key = KeptText::claim(m_target.key());
    if (!wasGuest && key != m_key) putTextAway();
    m_key = key;
}

void CommentComposer::setBar(InputBoxView *bar)
{
    m_bar = bar;
    connect(bar, &InputBoxView::editingBegan, this, &CommentComposer::restoreText);
    connect(bar, &InputBoxView::textChanged, this, [this, bar] {
        m_written = bar->text();
        if (m_written.isEmpty()) m_kept.drop();
    });
}

void CommentComposer::turnTo(const CommentTarget &target)
{
    if (target.commentId != m_target.commentId) putTextAway();
    redirect(target);
}

void CommentComposer::redirect(const CommentTarget &target)
{
    m_target = target;
    m_key = KeptText::claim(target.key());
}

void CommentComposer::open()
{
    m_bar->commitComposition();
    m_bar->becomeFirstResponder();
    restoreText();
}

void CommentComposer::restoreText()
{
    if (!m_written.isEmpty()) return;
    if (const QString kept = m_kept.take(m_key); !kept.isEmpty()) m_bar->setText(kept);
}

void CommentComposer::send(const QString &text, const CommentSender::Words &words, CommentSender::Sent sent)
{
    m_written = text;
    keepText();
    m_written.clear(); // it is the sender's now
    CommentSender::instance().send(text, m_bar->placemark(), m_target, words, this, std::move(sent));
}
