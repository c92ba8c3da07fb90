/*
 * Gives a post's controls as plain calls on top of PostCell, which holds the layout and passes
 * taps on to PostCells. The constructor sets the cells before the row, so that building the row
 * already reaches them.
 */
#include "NamedPostCell.h"

#include "layout/PostTexts.h"

NamedPostCell::NamedPostCell(PostCells *cells, const PostRow &row)
{
    setCells(cells);
    setRow(row);
}

QString NamedPostCell::newsUrl() const
{
    return showNewsNotice().piece.isShown() ? PostTexts::linkAddress(notice()) : QString();
}

bool NamedPostCell::shouldFollowLink(const RichLink &link)
{
    follow({}, link);
    return false;
}

void NamedPostCell::handleTableviewCellLongPressed()
{
    if (layout().text.piece.isShown()) askToCopy();
}

void NamedPostCell::animaPopView()
{
    // togglePopUp would close an open one.
    if (!isPopUpOpen()) togglePopUp();
}

void NamedPostCell::clickLeftbtn()
{
    if (cells() && isPopUpOpen()) cells()->clickLeftbtn();
}

void NamedPostCell::clickRightbtn()
{
    if (cells() && isPopUpOpen()) cells()->clickRightbtn();
}

void NamedPostCell::press(const PostPiece &piece)
{
    // Closes any open pop-up before the delegate hears of the tap, as a finger would.
    touch();
    tap(piece);
}
