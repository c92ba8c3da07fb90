#include "Keyboard.h"

#include <QClipboard>
#include <QGuiApplication>
#include <QInputMethod>
#include <kit/dialogs/Hud.h>
#include <kit/text/TextCut.h>
#include <optional>

namespace {

ViewController *inputViewOf(QQuickItem *field)
{
    const auto *attached = qobject_cast<InputView *>(qmlAttachedPropertiesObject<InputView>(field, false));
    return attached ? attached->screen() : nullptr;
}

// By the keys, or by the middle button, which pastes what is selected elsewhere.
std::optional<QClipboard::Mode> pastedFrom(const QEvent &event)
{
    const bool isKey = event.type() == QEvent::KeyPress &&
                       static_cast<const QKeyEvent &>(event).matches(QKeySequence::Paste);
    const bool isClick = event.type() == QEvent::MouseButtonRelease &&
                         static_cast<const QMouseEvent &>(event).button() == Qt::MiddleButton;
    if (isKey) return QClipboard::Clipboard;
    return isClick ? std::optional(QClipboard::Selection) : std::nullopt;
}

} // namespace

Keyboard &Keyboard::instance()
{
    static Keyboard keyboard;
    return keyboard;
}

Keyboard::Keyboard()
{
    QJSEngine::setObjectOwnership(this, QJSEngine::CppOwnership);
    connect(qGuiApp, &QGuiApplication::focusObjectChanged, this, &Keyboard::follow);
}

void Keyboard::follow(QObject *focus)
{
    if (!QGuiApplication::focusWindow()) return; // another program is in front for a while
    auto *item = qobject_cast<QQuickItem *>(focus);
    QQuickItem *field = item && item->flags().testFlag(QQuickItem::ItemAcceptsInputMethod) ? item : nullptr;
    if (m_field == field && m_shown == bool(field)) return;
    if (m_field) m_field->removeEventFilter(this);
    m_field = field;
    if (!field) return hide();
    field->installEventFilter(this);
    Q_EMIT changed();
    show(inputViewOf(field));
}

void Keyboard::show(ViewController *inputView)
{
    if (m_shown && inputView == m_inputView) return;
    if (m_inputView && m_inputView != inputView) m_inputView->setAppeared(false);
    m_inputView = inputView;
    m_shown = true;
    if (inputView) inputView->setAppeared(true);
    Q_EMIT changed();
    Q_EMIT willShow(height());
}

void Keyboard::hide()
{
    if (!std::exchange(m_shown, false)) return;
    if (m_inputView) m_inputView->setAppeared(false);
    Q_EMIT changed();
    Q_EMIT willHide(height());
}

void Keyboard::commitComposition()
{
    QGuiApplication::inputMethod()->commit();
    // Some input methods do not answer that request.
    const QString composed = m_field ? m_field->property("preeditText").toString() : QString();
    if (composed.isEmpty()) return;
    QGuiApplication::inputMethod()->reset();
    enter(composed);
}

void Keyboard::enter(const QString &text)
{
    QInputMethodEvent commit;
    commit.setCommitString(text);
    QCoreApplication::sendEvent(m_field, &commit);
}

// A field would lay out all that is pasted, for minutes, before any rule can judge it. It takes the
// beginning, and the reader is told, unless the field's own rule has more to say. Those of web pages take
// all: whole articles are handed in there.
bool Keyboard::eventFilter(QObject *field, QEvent *event)
{
    const std::optional<QClipboard::Mode> source = pastedFrom(*event);
    const bool isOnPage = !field->property("preeditText").isValid();
    if (!source || isOnPage) return false;
    const QString text = QGuiApplication::clipboard()->text(*source), taken = TextCut::forField(text);
    if (taken.size() == text.size()) return false;
    Hud::show({.text = u"文字太长，只保留了开头"_s, .lifetime = 2'000});
    enter(taken);
    return true;
}

void Keyboard::dismiss()
{
    commitComposition();
    if (m_field) m_field->setFocus(false);
    hide();
}

void InputView::setScreen(ViewController *screen)
{
    if (std::exchange(m_screen, screen) == screen) return;
    Q_EMIT screenChanged();
    Keyboard &keyboard = Keyboard::instance();
    if (keyboard.field() == parent() && keyboard.isShown()) keyboard.show(screen);
}
