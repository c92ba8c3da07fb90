#pragma once

#include <core/writing/input/EmoticonPad.h>
#include <kit/NotificationCenter.h>

// Either removes the tip of a held emoticon.
namespace Notifications {

// Posted by the input bar's switch button.
inline constexpr NotificationName resetKeyboard{"resetKeyboard"};
inline constexpr NotificationName kNobResetKeyboardAppearance{"kResetKeyboardAppearance"};

} // namespace Notifications

// One page of a pad. Items and points count within the page.
class NobSWEmoticonsContainer
{
public:
    NobSWEmoticonsContainer(EmoticonPad &pad, int page) : m_pad(pad), m_page(page) {}

    QList<Emoticon> emoticonsData() const { return m_pad.shown().mid(firstPlace(), m_pad.style().onPage); }
    void onEmoticonTap(int item) { m_pad.choose(firstPlace() + item); }
    void onEmoticonDelete() { m_pad.pressDelete(); }
    // The emoticon under the finger shows its tip, and is chosen when the press has ended.
    void onLongPress(const QPointF &point, bool hasEnded);
    void hideTips() { m_pad.hold(-1); }

private:
    int firstPlace() const { return m_page * m_pad.style().onPage; }

    EmoticonPad &m_pad;
    int m_page;
};

// The strip below the pages, with the send button.
class NobSWEmoticonsControlBar
{
public:
    explicit NobSWEmoticonsControlBar(EmoticonPad &pad) : m_pad(pad) {}

    // The button as it is at first: disabled.
    void setDataSource() { textChanged({}); }
    void textChanged(const QString &text) { m_pad.setSendEnabled(!text.isEmpty()); }
    void onSend() { m_pad.pressSend(); }

private:
    EmoticonPad &m_pad;
};

// The chat's emoticon panel: whole pages of 20 with a delete key, a tip over a held one, and a send button.
class NobSWEmoticonsPad : public EmoticonPad
{
public:
    explicit NobSWEmoticonsPad(QObject *parent = nullptr);

    // Pages and control bar as they are in a new pad.
    void loadViews();
    NobSWEmoticonsContainer container(int page) { return {*this, page}; }
    NobSWEmoticonsControlBar controlBar() { return NobSWEmoticonsControlBar(*this); }
};
