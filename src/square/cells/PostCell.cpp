/*
 * Turns a row into a layout and into the models that a view repeats over, and passes taps to the
 * shared PostCells. A new row, or the outdated signal, leads to build(), which lays everything
 * out; scrolling only refills the praisers' icons and the comments from the layout already made.
 * Without cells the row is still laid out, but taps go nowhere.
 */
#include "PostCell.h"

#include <cmath>

namespace {

constexpr double sightStep = 568;

// One name for both records, so that the templates below can read the index and frame of either.
const PostPiece &pieceOf(const PostPiece &piece) { return piece; }
const PostPiece &pieceOf(const PostWords &words) { return words.piece; }

// Those that stay keep their items.
template <typename Record>
void slideTo(const QList<Record> &records, RecordList<Record> &shown)
{
    // Compares with the first and last index only, so the records must come in rising order
    // without gaps.
    const auto stays = [&](const Record &record) {
        const int index = pieceOf(record).index;
        return !records.isEmpty() && index >= pieceOf(records.first()).index &&
               index <= pieceOf(records.last()).index;
    };
    // Backwards, because a removal shifts the rows behind it.
    for (int row = shown.count() - 1; row >= 0; --row)
        if (!stays(shown.at(row))) shown.remove(row);
    shown.replace(records);
}

// All, when it is not said where the screen begins.
template <typename Record>
QList<Record> inSight(QList<Record> records, const std::optional<double> &top)
{
    if (top)
        records.removeIf([&](const Record &record) {
            // With top at 568, what ends above 568 or begins below 1704 is left out.
            const QRectF frame = pieceOf(record).frame;
            return frame.bottom() < *top || frame.top() > *top + 2 * sightStep;
        });
    return records;
}

} // namespace

void PostCell::setRow(const PostRow &row)
{
    // An equal row is not laid out again here; a change of reader comes through outdated, which
    // calls build directly.
    if (m_row == row) return;
    m_row = row;
    build();
}

void PostCell::setCells(PostCells *cells)
{
    if (m_cells == cells) return;
    // Otherwise the former list would go on rebuilding this cell.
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
    // First, since this closes the post's pop-up, and followPopUp then reads the new state.
    if (m_cells) m_cells->rowWasBuilt(m_row);
    followPopUp();
    m_layout = PostLayout::of(m_row);
    m_photos.replace(m_layout.photos);
    m_bands.replace(m_layout.bands);
    m_praiserNames.replace(m_layout.praiserNames);
    showReplies();
    Q_EMIT layoutChanged();
}

void PostCell::showReplies()
{
    slideTo(inSight(m_layout.praiserIcons, m_sightTop), m_praiserIcons);
    slideTo(inSight(m_layout.comments, m_sightTop), m_comments);
}

void PostCell::setSightTop(double top)
{
    // A top of 1200 becomes 1136, so the models change only when a multiple of 568 is crossed. The
    // first call gets past the check below even at 0, as an unset value equals no number.
    const double step = std::floor(top / sightStep) * sightStep;
    if (m_sightTop == step) return;
    m_sightTop = step;
    showReplies();
    Q_EMIT sightTopChanged();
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
