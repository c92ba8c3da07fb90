/*
 * Lays out a post's upper part from the top down: author or date, text, then photos or a link box.
 * Each step reads the frames of the one before, so the text must be set before the media, and
 * m_media before the action row. Texts and photos that are missing still leave an empty frame at
 * their place, from which the next step measures.
 */
#include "PostTexts.h"
#include "PostTypesetter.h"

#include <QDate>
#include <cmath>
#include <kit/look/ImageStore.h>
#include <square/data/HDCommonCore.h>
#include <square/text/SquareText.h>

void PostTypesetter::setAuthor()
{
    const QString name = PostTexts::name(m_post.userinfo.name);
    // A link whose userIcon is blank gets no icon address, though the piece keeps its place and
    // its tap.
    const bool hasIcon = !isLink() || !HDCommonCore::isBlankString(m_post.userIcon);
    m_layout.icon = {{9, 9, 32, 32}, name, Tap::Author, 0, hasIcon ? m_post.userinfo.headerIcon : QString()};
    m_layout.name = {{left, 6, 243, 20}, name, Tap::Author};
    if (isLink()) setNameWithLabel();
}

// The label has its room first, but never all of it.
void PostTypesetter::setNameWithLabel()
{
    constexpr double gap = 8, leastForName = 64;
    QRectF &name = m_layout.name.frame;
    const QString label = PostTexts::oneLine(m_post.label);
    const double labelWidth = PostTexts::width(label, 16, columnWidth);
    // A label 100 wide leaves the name at most 135. One 200 wide would leave 35, so the name may
    // still take 64 and the label is narrowed instead.
    name.setWidth(PostTexts::width(m_layout.name.text, 16, qMax(leastForName, 243 - labelWidth - gap), true));
    m_layout.label = {{name.right() + gap, name.y(), qMin(labelWidth, columnWidth - name.width() - gap), 20},
                      label};
}

void PostTypesetter::setDate()
{
    if (isLink()) {
        const QString label = PostTexts::oneLine(m_post.label);
        m_layout.label = {{left, 10, PostTexts::width(label, 16, 270), 20}, label};
    }
    // Only the first ten characters are read as a date. If they are not one, the row goes without
    // a day, but a link's label is already set.
    const QDate date = QDate::fromString(m_post.sendtime.left(10), Qt::ISODate);
    if (!m_row.showsDate || !date.isValid()) return;
    const QString word = HDCommonCore::compareDate(m_post.sendtime);
    // These words stand in place of the day's number and leave out the month. An older post of the
    // fifth of March shows 05 and 3月.
    const bool isRecent = word == u"今天" || word == u"昨天";
    m_layout.day = {{5, 0, 55, 50}, isRecent ? word : date.toString(u"dd")};
    if (!isRecent) m_layout.month = {{25, 13, 27, 30}, u"%1月"_s.arg(date.month())};
}

void PostTypesetter::setText()
{
    const QPointF corner(left, !inTimeline() ? 31 : isLink() ? 32 : 10);
    const QString written = PostTexts::shown(PostTexts::written(m_row));
    // Set even for an empty text: in the feed its bottom is then 31, and the media begin at 36.
    m_layout.text.piece.frame = {corner, QSizeF(0, 0)};
    if (written.isEmpty()) return;
    // The detail page has its own, separate limit and offers no 全文 button.
    const bool isCut = !onDetailPage() && written.size() > SquareText::longestShown;
    m_layout.text.content =
        SquareText::post(written, onDetailPage() ? TextCut::longestShown : SquareText::longestShown);
    m_layout.text.piece.frame.setSize(m_layout.text.content.size());
    if (inTimeline()) m_layout.text.piece.tap = Tap::Detail;
    if (isCut)
        m_layout.allContent = {
            {left - 10, m_layout.text.piece.frame.bottom() + 4, 50, 20}, u"全文"_s, Tap::Detail};
}

double PostTypesetter::mediaTop() const
{
    const double gap = inTimeline() && isLink() ? 10 : 5;
    // The button begins 4 below the text and is 20 high, so with the gap of 5 the media begin 1
    // below it. Without a button its height counts as 0.
    return m_layout.text.piece.frame.bottom() + gap + m_layout.allContent.frame.height();
}

// A post with photos has at least one, though perhaps without an address.
QStringList PostTypesetter::thumbnails() const
{
    const QString list = PostTexts::shown(m_post.smphoto_url);
    return list.isEmpty() && HDCommonCore::isBlankString(m_post.photourl) ? QStringList()
                                                                          : HDNoticeMain::addressesIn(list);
}

void PostTypesetter::setPhotos()
{
    constexpr double side = 75, step = 80;
    const QStringList addresses = thumbnails();
    // Four photos stand two by two, other numbers in rows of three. The fourth of four is at 85,
    // 80 within the area, the fourth of five at 5, 80.
    const qsizetype shown = qMin(addresses.size(), shownPhotos), columns = shown == 4 ? 2 : 3;
    // The corner must be known before addPhoto, which moves each frame by it.
    m_media = {left, mediaTop(), 0, 0};
    if (shown == 1) m_media.setSize(setSinglePhoto(addresses.first()));
    if (shown > 1) {
        for (qsizetype index = 0; index < shown; ++index)
            addPhoto({5 + step * (index % columns), step * (index / columns), side, side}, addresses[index]);
        // In the feed the height counts every address, even those beyond shownPhotos that get no
        // piece; elsewhere it counts only the ones shown. Four photos take two rows, 155 high.
        const qsizetype counted = inFeed() ? addresses.size() : shown;
        m_media.setSize({shown == 4 ? 165 : columnWidth, step * ((counted - 1) / columns) + side});
    }
    m_layout.photoArea = {.frame = m_media, .tap = inTimeline() ? Tap::Detail : Tap::Nowhere};
}

// One that has not arrived yet gets the whole box, and keeps it.
QSizeF PostTypesetter::setSinglePhoto(const QString &address)
{
    const QSizeF stored = ImageStore::instance().storedSize(address);
    const QSizeF size = HDCommonCore::shareContentImgScaleSize(stored, QSizeF(200, 150));
    const QSizeF whole(std::ceil(size.width()), size.height());
    addPhoto({{0, 0}, whole}, address);
    return whole;
}

void PostTypesetter::addPhoto(const QRectF &frame, const QString &address)
{
    // The index is the list's size before the photo is added, so it matches the photo's position
    // and tells the delegate which one was tapped.
    m_layout.photos << PostPiece{.frame = frame.translated(m_media.topLeft()),
                                 .tap = inTimeline() ? Tap::Detail : Tap::Photo,
                                 .index = int(m_layout.photos.size()),
                                 .address = address};
}

// Only the feed shows a picture that has no title.
void PostTypesetter::setLinkBox()
{
    const QString title = PostTexts::oneLine(m_post.data.title),
                  picture = PostTexts::shown(m_post.data.photoURL);
    // Set before the return below, because a link's action row hangs from it even without a box.
    // In a timeline with text ending at 60, the media begin at 70 and the action row at 75.
    m_media = {left, mediaTop(), 0, 0};
    if (title.isEmpty() && (picture.isEmpty() || !inFeed())) return;
    m_media.setSize({columnWidth, 51});
    // The title begins at 56 to clear the picture, which ends at 48, and at 11 when there is none.
    PostBand box{.piece = {m_media, title, inTimeline() ? Tap::Detail : Tap::Link},
                 .title = {{left + (picture.isEmpty() ? 11 : 56), m_media.y() + 3, 207, 45}, title},
                 .titleSize = inTimeline() ? 14 : 13};
    if (!picture.isEmpty()) box.picture = {.frame = {left + 3, m_media.y() + 3, 45, 45}, .address = picture};
    m_layout.bands = {box};
}
