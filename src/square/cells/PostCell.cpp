#include "PostCell.h"

void PostCell::setRow(const PostRow &row)
{
    if (m_row == row) return;
    m_row = row;
    build();
}

void PostCell::setCells(PostCells *cells)
{
    if (m_cells == cells) return;
    if (m_cells) m_cells->disconnect(this);
    m_cells = cells;
    if (cells) {
        connect(cells, &PostCells::outdated, this, &PostCell::build);
        connect(cells, &PostCells::popUpChanged, this, &PostCell::followPopUp);
    }
    Q_EMIT cellsChanged();
}

void PostCell::build()
{
    if (m_cells) m_cells->rowWasBuilt(m_row);
    followPopUp();
    m_layout = PostLayout::of(m_row);
    m_photos.replace(m_layout.photos);
    m_bands.replace(m_layout.bands);
    m_praiserNames.replace(m_layout.praiserNames);
    m_praiserIcons.replace(m_layout.praiserIcons);
    m_comments.replace(m_layout.comments);
    Q_EMIT layoutChanged();
}

void PostCell::followPopUp()
{
    const bool open = m_cells && m_cells->isOpen(m_row);
    if (std::exchange(m_popUpOpen, open) != open) Q_EMIT popUpOpenChanged();
}

void PostCell::touch()
{
    if (m_cells) m_cells->touch();
}

// The rows are copies: whoever hears of a tap may give this cell another one meanwhile.
void PostCell::tap(const PostPiece &piece)
{
    if (m_cells) m_cells->tap(row(), piece);
}

void PostCell::follow(const PostPiece &piece, const RichLink &link)
{
    if (m_cells) m_cells->follow(row(), piece, link);
}

void PostCell::askToCopy()
{
    if (m_cells) m_cells->askToCopy(row());
}

void PostCell::togglePopUp()
{
    if (m_cells) m_cells->togglePopUp(row());
}
