/*
 * Presents views as a stack and drives their entry and exit as lists of timed steps. showView
 * makes a ViewInfo, whose show puts it on the stack; each step is announced by stepped, and the
 * timer's firing takes the next one. When the list runs dry, m_hides tells which movement has
 * ended: the entry, which runs the shown block, or the exit, which takes the view off the stack
 * and runs the hidden block.
 */
#include "ViewInfo.h"

#include <kit/screens/PhoneWindow.h>

namespace {

constexpr int shortStep = 200, longStep = 300;
constexpr QSizeF asDot{0.007, 0.007}, asLine{1, 0.007}, inFull{1, 1};
constexpr double halfDimmed = 0.1, dimmed = 0.2;

QList<ViewInfo *> &displayViewAry()
{
    static QList<ViewInfo *> presented;
    return presented;
}

// On an empty stack the index is -1, for which value() gives null.
ViewInfo *topPresented() { return displayViewAry().value(displayViewAry().size() - 1); }

} // namespace

ViewInfo::ViewInfo(Viewable *view, Type type, const QRectF &rect, Completion shown)
    : ViewController(u"News/Chat/PresentedView.qml"_s), m_view(view), m_type(type), m_rect(rect),
      m_showBlock(std::move(shown)), m_step{0, asDot, 0}
{
    view->setParent(this);
    connect(&m_timer, &ClockTimer::fired, this, &ViewInfo::takeNextStep);
}

ViewInfo::~ViewInfo()
{
    // The stack holds bare pointers, so a view deleted without an exit must be taken off here.
    displayViewAry().removeOne(this);
    delete existingItem();
}

void ViewInfo::show()
{
    displayViewAry().append(this);
    if (PhoneWindow *window = ViewAnimation::getTopView()) window->lay(this);
    m_type == TV ? showTV() : showPopping();
}

void ViewInfo::showTV() { run({{shortStep, asLine, halfDimmed}, {longStep, inFull, dimmed}}); }

void ViewInfo::showPopping()
{
    run({{longStep, inFull * 1.05, dimmed}, {shortStep, inFull * 0.95, dimmed}, {shortStep, inFull, dimmed}});
}

void ViewInfo::hide(Completion hidden)
{
    if (hidden) m_hideBlock = std::move(hidden);
    // Only the first call starts the exit; later ones raise the count by which the hidden block is
    // repeated.
    if (m_hides++ > 0) return;
    m_type == TV ? hideTV() : hidePopping();
}

// The mask keeps the alpha it was heading for while the view shrinks to a line, and fades with the
// second step.
void ViewInfo::hideTV() { run({{shortStep, asLine, maskAlpha()}, {longStep, asDot, 0}}); }

void ViewInfo::hidePopping() { run({{longStep, asDot, 0}}); }

void ViewInfo::maskViewTouch()
{
    if (m_maskCanTouch) ViewAnimation::hideView();
}

void ViewInfo::run(const QList<Step> &steps)
{
    // Steps left of the entry are dropped, so a view hidden before it is fully in never runs its
    // shown block.
    m_stepsLeft = steps;
    takeNextStep();
}

void ViewInfo::takeNextStep()
{
    if (!m_stepsLeft.isEmpty()) {
        m_step = m_stepsLeft.takeFirst();
        m_timer.start(m_step.duration);
        Q_EMIT stepped();
    } else if (m_hides > 0) {
        // Removal comes first, so a hidden block that calls hideView reaches the view below and
        // not this one.
        removeMaskViewAndDisplay();
        for (int hides = m_hides; m_hideBlock && hides > 0; --hides) m_hideBlock();
    } else if (m_showBlock) {
        m_showBlock();
    }
}

void ViewInfo::removeMaskViewAndDisplay()
{
    if (!displayViewAry().removeOne(this)) return;
    m_timer.stop();
    carrier() ? leaveCarrier() : finish();
    Q_EMIT removed();
}

namespace ViewAnimation {

PhoneWindow *getTopView() { return PhoneWindow::key(); }

ViewInfo *showView(Viewable *view, ViewInfo::Type type, const QRectF &finalRect,
                   ViewInfo::Completion completion)
{
    auto *info = new ViewInfo(view, type, finalRect, std::move(completion));
    info->show();
    return info;
}

void hideView() { hideViewByCompletion({}); }

void hideViewByCompletion(ViewInfo::Completion completion)
{
    if (ViewInfo *top = topPresented()) top->hide(std::move(completion));
}

void hideViewByType(ViewInfo::Type type, ViewInfo::Completion completion)
{
    // Set before the hide, which picks the exit by type.
    if (ViewInfo *top = topPresented()) top->setType(type);
    hideViewByCompletion(std::move(completion));
}

void setTopMaskViewCanTouch(bool canTouch)
{
    if (ViewInfo *top = topPresented()) top->setMaskCanTouch(canTouch);
}

} // namespace ViewAnimation
