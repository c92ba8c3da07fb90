/*
 * Turns pushed messages into rows once, when they are handed over, and opens the post behind a
 * tapped row. The order is the caller's; nothing is sorted here.
 */
#include "HDNewMessListViewController.h"

#include <kit/screens/NavigationController.h>
#include <square/HDSquare.h>
#include <square/SquareRouter.h>
#include <square/data/HDCommonCore.h>
#include <square/text/SquareText.h>

HDNewMessListViewCell HDNewMessListViewCell::of(const SquareMessage &message)
{
    constexpr double lowest = 42, aboveWords = 22;
    const auto shown = [&](QStringView key) { return HDCommonCore::shown(message.text(key)); };
    HDNewMessListViewCell row{message.postId(), message.icon(), shown(u"UserName"),
                              message.type() == SquareMessage::Praise};
    if (!row.praise) row.subTitle = SquareText::post(shown(u"CometContent"));
    // Words 30 high make a row of 30 + 22 = 52. Words 15 high would make 37, which is raised to
    // 42.
    row.height = qMax(lowest, row.subTitle.size().height() + aboveWords);
    return row;
}

HDNewMessListViewController::HDNewMessListViewController()
    : ViewController(u"News/Square/NewMessagesView.qml"_s)
{
    setTitle(u"新消息"_s);
    m_nav = CustomNav::commonCustomNav(title(), this, {[this] { navigationController()->pop(); }}, {});
    m_nav->setColor(HDSquare::sharedHDSquare().getNavColor());
}

void HDNewMessListViewController::setObjects(const QList<SquareMessage> &messages)
{
    QList<HDNewMessListViewCell> rows(messages.size());
    std::ranges::transform(messages, rows.begin(), HDNewMessListViewCell::of);
    m_rows->replace(rows);
}

void HDNewMessListViewController::choose(const HDNewMessListViewCell &row)
{
    // A message without a post id still has its row, but a tap on it does nothing.
    if (!HDCommonCore::isBlankString(row.postId))
        SquareRouter::push(this, SquareRouter::detailPage(row.postId));
}
