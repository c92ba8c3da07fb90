/*
 * Builds navigation bars from parts with fixed frames, laid out for a width of 320. Each factory
 * starts with the title and adds the other parts through shared helpers; the bar owns them as
 * QObject children. A screen later finds a part by its tag, and the first one added with that tag
 * wins. Setters signal their changes, but frames, insets and actions are plain fields without a
 * signal, so the first two must be settled before the bar is shown.
 */
#include "CustomNav.h"

#include <core/state/UserControl.h>

namespace {

constexpr double rowTop = 20, rowHeight = 44, textTop = 22, middle = 160;
const QMarginsF textInsets(0, 12, 20, 8);
const QRectF arrowFrame(15, 30, 16.5, 24.5);
const QMarginsF arrowInsets(-3, 0, -3, 0); // its glyph stands in a square

} // namespace

bool NavPart::isTitle() const { return tag == CustomNav::Title; }

QString NavPart::name() const
{
    if (!label.isEmpty()) return label;
    if (isTitle()) return u"title"_s;
    if (!m_text.isEmpty()) return m_text;
    if (tag == CustomNav::Right) return u"praise"_s;
    if (tag == CustomNav::Chat) return u"chat"_s;
    // Knows the way back by its place, since its parts may have tag 0: the arrow starts at 15 and
    // its touch area at 0, both left of 32.
    return action && frame.x() < 32 ? u"back"_s : QString();
}

// In the part's own coordinates. Negative insets widen it: the arrow is 16.5 wide with -3 at each
// side, so its picture starts at -3 and is 22.5 wide.
QRectF NavPart::pictureFrame() const { return QRectF(QPointF(0, 0), frame.size()).marginsRemoved(insets); }

void NavPart::press()
{
    if (action && m_enabled) action();
}

CustomNav::CustomNav(QObject *owner) : QObject(owner), m_color(UserControl::themeColor())
{
    // Keeps QML's garbage collector from deleting the bar, whose lifetime belongs to its owner.
    QJSEngine::setObjectOwnership(this, QJSEngine::CppOwnership);
}

void CustomNav::setColor(const QColor &color)
{
    const QColor next = color.isValid() ? color : UserControl::themeColor();
    if (std::exchange(m_color, next) != next) Q_EMIT colorChanged();
}

void CustomNav::setTitleColor(const QColor &color)
{
    if (std::exchange(m_titleColor, color) != color) Q_EMIT colorChanged();
}

QColor CustomNav::accent() const { return isWhite() ? UserControl::themeColor() : m_color; }

void CustomNav::makeTitleTappable(Action action)
{
    NavPart *title = part(Title);
    title->action = std::move(action);
    // Set before setPicture(), the only one of the two that signals. press() does not change the
    // selection, so the arrow turns only when setSelected() is called.
    title->selectedPicture = u"title-up"_s;
    title->setPicture(u"title-down"_s);
}

void CustomNav::putTitleBesideBack()
{
    NavPart *title = part(Title);
    title->frame = {40, rowTop, 233, rowHeight};
    title->leftAligned = true;
    // Copies the action, so a later change to the arrow's does not reach the title. Only an arrow
    // tagged Back is found; without one the title keeps the action it had.
    if (const NavPart *back = part(Back)) title->action = back->action;
}

NavPart *CustomNav::part(int tag) const
{
    for (NavPart *part : m_parts)
        if (part->tag == tag) return part;
    return nullptr;
}

// The place around the arrow has no tag.
void CustomNav::setBackEnabled(bool enabled)
{
    // Both have to change, because each holds its own copy of the action: with the arrow alone
    // disabled, the place around it would still go back.
    for (NavPart *part : std::as_const(m_parts))
        if (part->tag == Back || part->tag == 0) part->setEnabled(enabled);
}

NavPart *CustomNav::add(int tag, const QRectF &frame, Action action)
{
    auto *part = new NavPart;
    part->setParent(this);
    part->tag = tag;
    part->frame = frame;
    part->action = std::move(action);
    m_parts.append(part);
    return part;
}

void CustomNav::addTitle(const QString &title, double width)
{
    add(Title, {middle - width / 2, rowTop, width, rowHeight})->setText(title);
}

// Makes two parts with the same action: the narrow arrow and a blank area from the left edge that
// is easier to hit. The arrow has tag 0 too unless the caller gives another.
NavPart *CustomNav::addBack(const Button &left, int tag, double touchWidth)
{
    NavPart *arrow = add(tag, arrowFrame, left.action);
    arrow->insets = arrowInsets;
    arrow->setPicture(u"top-fanhuinew"_s);
    arrow->setHidden(left.hidden);
    add(0, {0, rowTop, touchWidth, rowHeight}, left.action); // stays when the arrow is hidden
    return arrow;
}

NavPart *CustomNav::addText(int tag, double x, double width, const Button &button)
{
    NavPart *part = add(tag, {x, textTop, width, 40}, button.action);
    // Relies on the order of the Tag enum: Close, Third and Fourth come last and keep zero insets.
    if (tag < Close) part->insets = textInsets; // the others are the screen's to dress
    part->setText(button.text);
    part->setHidden(button.hidden);
    part->setEnabled(button.enabled);
    return part;
}

void CustomNav::addRight(double x, double width, const Button &button)
{
    if (!button.action) return;
    NavPart *right = addText(Right, x, width, button);
    if (button.picture.isEmpty()) return;
    // With a picture the caller's x and width no longer count. The button takes the right edge,
    // 270 to 320, and the insets leave 24 by 24 of its 50 by 44 for the picture.
    right->frame = {270, rowTop, 50, rowHeight};
    right->insets = {13, 10, 13, 10};
    right->label = button.text;
    right->setText({});
    right->setPicture(button.picture);
}

NavPart *CustomNav::addPraise(const QRectF &frame, const QMarginsF &insets, Action action)
{
    NavPart *praise = add(Right, frame, std::move(action));
    praise->insets = insets;
    praise->setPicture(u"gallertDetail-zan"_s);
    praise->selectedPicture = u"galleryDetail-zan_hover"_s;
    return praise;
}

CustomNav *CustomNav::customNav(const QString &title, QObject *owner)
{
    auto *bar = new CustomNav(owner);
    bar->addTitle(title);
    return bar;
}

CustomNav *CustomNav::moreDetailCustomNav(const QString &title, QObject *owner, const QString &leftPicture,
                                          Action left)
{
    CustomNav *bar = customNav(title, owner);
    bar->add(0, {0, 0, 85, rowTop + rowHeight}, left);
    NavPart *arrow = bar->add(Back, arrowFrame, left);
    arrow->insets = arrowInsets;
    arrow->setPicture(leftPicture);
    return bar;
}

CustomNav *CustomNav::newsDetailCustomNav(const QString &title, QObject *owner, Action left, Action right)
{
    CustomNav *bar = customNav(title, owner);
    bar->addBack({std::move(left)});
    // The insets leave a square: 70 - 30.5 - 15 and 44 - 10 - 9.5 are both 24.5.
    if (right) bar->addPraise({250, rowTop, 70, 44}, {30.5, 10, 15, 9.5}, std::move(right));
    return bar;
}

CustomNav *CustomNav::newsDetailCustomNav(const QString &title, QObject *owner, Action left, Action right,
                                          Action chat)
{
    auto *bar = new CustomNav(owner);
    bar->addTitle(title, 180);
    bar->addBack({std::move(left)});
    bar->addPraise({236, rowTop, 34, 44}, {5, 10, 5, 10}, std::move(right))->setHidden(true);
    NavPart *group = bar->add(Chat, {270, rowTop, 50, 44}, std::move(chat));
    group->insets = {5, 10, 21, 10};
    group->setPicture(u"NewsDetail-qun"_s);
    // The same picture again, because a selected part shows only its selectedPicture and would
    // otherwise go blank.
    group->selectedPicture = u"NewsDetail-qun"_s;
    group->setDotted(true);
    group->setHidden(true);
    return bar;
}

CustomNav *CustomNav::defaultCustomNav(const QString &title, QObject *owner, Action left, const Button &right)
{
    CustomNav *bar = customNav(title, owner);
    bar->addBack({std::move(left)});
    bar->addRight(265, 40, right);
    return bar;
}

CustomNav *CustomNav::menuCommonCustomNav(const QString &title, QObject *owner, const Button &left,
                                          const Button &right)
{
    CustomNav *bar = customNav(title, owner);
    bar->addBack(left, Back);
    bar->addRight(265, 40, right);
    return bar;
}

CustomNav *CustomNav::commonCustomNav(const QString &title, QObject *owner, const Button &left,
                                      const Button &right)
{
    return commonCustomNav(title, owner, left, Button{}, right);
}

CustomNav *CustomNav::commonCustomNav(const QString &title, QObject *owner, const Button &left,
                                      const Button &center, const Button &right)
{
    CustomNav *bar = customNav(title, owner);
    if (left.action) bar->addBack(left, Back);
    if (center.action) bar->addText(Center, 45, 40, center);
    bar->addRight(235, 70, right);
    return bar;
}

CustomNav *CustomNav::commonCustomNavWithClose(const QString &title, QObject *owner, const Button &back,
                                               const Button &close, bool thirdHidden, bool fourthHidden)
{
    CustomNav *bar = customNav(title, owner);
    // The arrow is found under Center here, and its touch area ends at 32, where the close button
    // begins.
    if (back.action) bar->addBack(back, Center, 32);
    if (close.action) bar->addText(Close, 32, 40, {close.action, u"关闭"_s, close.hidden});
    bar->addText(Third, 205, 70, {{}, {}, thirdHidden});
    bar->addText(Fourth, 275, 40, {{}, {}, fourthHidden});
    return bar;
}
