/*
 * Turns the raw texts of people and scenes into what a list cell shows: photo address, fallback
 * picture, split name, distance with its unit, and a one-line preview. The setters only fill
 * fields of the row. Long texts are cut by cutTexts, which the list screen calls before it shows
 * the rows, and the preview is laid out on each request.
 */
#include "ChatListRow.h"

#include <chat/services/SceneListModel.h>
#include <cmath>
#include <kit/text/TextCut.h>

namespace {

// An address of one or two characters counts as none, so the named picture stands alone.
QString usableAddress(const QString &address) { return address.size() > 2 ? address : QString(); }

} // namespace

ChatListRow ChatListRow::of(const SceneListModel &scene)
{
    ChatListRow row{.sceneId = scene.sceneId, .name = scene.sceneName, .frames = {.nameY = 15}};
    row.setGroupPhoto(scene.photoImageString);
    return row;
}

void ChatListRow::cellSetPhotoImageWith(const QString &address, const QString &ownerName)
{
    photo = usableAddress(address);
    picture = ownerName == u"kefu" ? u"cc_ic_npc"_s : u"nob_user_header"_s;
}

void ChatListRow::setGroupPhoto(const QString &address)
{
    photo = usableAddress(address);
    picture = u"ic_chat_square"_s;
}

void ChatListRow::setCellName(const QString &fullName)
{
    // "[Sales]Ann" gives the prefix "[Sales]" and the name " Ann", whose space keeps the two
    // apart. A name without a bracket stays whole and clears the prefix.
    const QStringList parts = fullName.split(u']');
    prefix = parts.size() > 1 ? parts[0] + u']' : QString();
    name = parts.size() > 1 ? u' ' + parts[1] : fullName;
    frames.nameY = 15;
}

void ChatListRow::setSex(const QString &sex) { sexPicture = sex == u"女" ? u"female"_s : u"male"_s; }

void ChatListRow::setDistance(const QString &metres)
{
    const double number = metresOf(metres);
    // "1000" stays "1000米", while "1499" becomes "1公里". Text that is no number counts as 0 here
    // and keeps its wording before the unit.
    if (number > 1000)
        distance = QString::number(std::nearbyint(number / 1000), 'f', 0) + u"公里"_s;
    else
        distance = metres.isEmpty() ? QString() : metres + u'米';
}

double ChatListRow::metresOf(const QString &distance)
{
    const double number = distance.toDouble();
    return std::isfinite(number) ? number : 0;
}

void ChatListRow::cutTexts()
{
    constexpr qsizetype surelyTooLong = 200;
    // The first cut to 400 bounds the work of TextCut, however long the text is.
    for (QString *text : {&name, &prefix, &lastMessage, &distance})
        if (text->size() > surelyTooLong) *text = TextCut::left(text->left(2 * surelyTooLong), surelyTooLong);
}

RichText ChatListRow::preview() const
{
    static const RichTextStyle style{.pixelSize = 14,
                                     .color = QColor(0x99, 0x99, 0x99),
                                     .findsLinks = {},
                                     .emoticons = {EmoticonTable::faces()},
                                     .oneLine = true};
    return RichText(style).add(lastMessage).measure(frames.previewWidth);
}
