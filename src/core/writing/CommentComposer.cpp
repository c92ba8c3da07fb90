#include "CommentComposer.h"

#include <QCoreApplication>

// Screens are deleted by the event loop, so those that are open when the app ends never are.
CommentComposer::CommentComposer(const QString &newsId) : m_target{newsId}
{
    connect(qApp, &QCoreApplication::aboutToQuit, this, &CommentComposer::keepText);
}

CommentComposer::~CommentComposer() { keepText(); }

void CommentComposer::keepText()
{
    m_kept.keep(m_target.key(), m_written);
    m_kept.release();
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
    if (target.commentId != m_target.commentId) {
        m_bar->commitComposition();
        keepText();
        m_bar->setText({});
    }
    m_target = target;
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
    if (const QString kept = m_kept.take(m_target.key()); !kept.isEmpty()) m_bar->setText(kept);
}

void CommentComposer::send(const QString &text, const CommentSender::Words &words, CommentSender::Sent sent)
{
    m_written = text;
    keepText();
    m_written.clear(); // it is the sender's now
    CommentSender::instance().send(text, m_bar->placemark(), m_target, words, this, std::move(sent));
}
