/*
 * Passes the state on to the list; after its destruction the QPointer, and so the cast, gives
 * null.
 */
#include "PraiseButton.h"

#include "PostCells.h"

PraiseButton::PraiseButton(PostCells *cells, const QString &postId) : m_cells(cells), m_postId(postId) {}

void PraiseButton::setEnabled(bool enabled) const
{
    if (auto *cells = qobject_cast<PostCells *>(m_cells)) cells->setPraiseEnabled(m_postId, enabled);
}
