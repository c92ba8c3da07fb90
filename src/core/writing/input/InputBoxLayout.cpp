// Where the comment bar and its controls stand: at rest, while somebody writes, and under its panel.
#include "InputBoxView.h"

#include <kit/text/TextMeasurer.h>

namespace {

constexpr QRectF editingField{67, 10, 200, 30};
constexpr double writtenFieldWidth = 198;
constexpr double textWidth = 180, mostTextHeight = 85;
constexpr double firstLine = 16.8, oneLine = 17, fullLine = 18; // what the resting bar holds, and its limits
constexpr double roomForAnotherLine = 72;
constexpr double fieldPadding = 8;
constexpr double emoticonsAlone = 31, emoticonsBesidePlace = 18.5; // the middle of the button

// A last line without any text counts too, while there is room for it.
double heightOf(const QString &text)
{
    // The closing break is taken off before measuring and counted as a full line instead: 34
    // becomes 52. Only heights below 72 get it, so the result stays under 90, and the field's own
    // limit does the rest.
    const bool openLine = text.endsWith(u'\n');
    const QString measured = openLine ? text.chopped(1) : text;
    const double height = qMin(mostTextHeight, TextMeasurer::size(measured, {}, textWidth).height());
    return openLine && height < roomForAnotherLine ? height + fullLine : height;
}

void setAllHidden(std::initializer_list<InputBarPart *> parts, bool hidden)
{
    for (InputBarPart *part : parts) part->setHidden(hidden);
}

} // namespace

FieldStyle InputBoxView::fieldStyle()
{
    // The style's own measuring is replaced by heightOf, so keepsWords does not affect the height
    // here. The most is 85 + 8 = 93, and a text of up to 18 keeps the field at 30.
    return {.name = u"comment field"_s,
            .keepsWords = false,
            .leftInset = 10,
            .lineWidth = textWidth,
            .heights = {.least = editingField.height(),
                        .most = mostTextHeight + fieldPadding,
                        .padding = fieldPadding,
                        .oneLineUpTo = fullLine + fieldPadding},
            .textHeight = heightOf,
            .length = {LengthRule::RefuseFromPosition, mostCharacters},
            .returnKey = FieldStyle::Return::BreaksLine};
}

void InputBoxView::showConnentBut(bool show)
{
    m_commentShow = show;
    layOutAtRest();
}

void InputBoxView::layOutAtRest()
{
    // Without the comment button the field ends at 222 instead of 205, and the two buttons behind
    // it move left.
    m_inputTextBg.setFrame({5, 10, m_commentShow ? 200. : 217., 30});
    m_commentBut.setFrame({213, 13.5, 38, 23});
    m_imageV.setFrame({236, 7, 10, 10});
    m_shareBtn.setFrame({m_commentShow ? 251. : 230., 13.5, 23, 23});
    m_moreBtn.setFrame({m_commentShow ? 286. : 271., 0, 50, 50});
    setAllHidden({&m_commentBut, &m_imageV}, !m_commentShow);
    setAllHidden({&m_shareBtn, &m_moreBtn, &m_inputTextBg}, false);
    setAllHidden({&m_expressionBtn, &m_locationBtn, &m_sendBtn}, true);
}

void InputBoxView::Edito()
{
    // A bar set up without the place button keeps it hidden; otherwise a reply hides it.
    if (!m_locationBtnHidden) m_locationBtn.setHidden(m_reply);
    setAllHidden({&m_commentBut, &m_imageV, &m_shareBtn, &m_moreBtn}, true);
    setAllHidden({&m_expressionBtn, &m_sendBtn}, false);
    m_inputTextBg.setFrame(editingField);
}

void InputBoxView::UnEdito()
{
    layOutAtRest();
    // Cleared before updateFrame, which reads it.
    m_growth = 0;
    updateFrame();
    m_locationView.hide();
    if (m_owner) m_owner->resetCustomKeyBoardStyle();
    // Has to come last: layOutAtRest has just hidden the controls that writing needs.
    if (m_newsType == alwaysEditing) Edito();
}

void InputBoxView::setLocationBtnHidden(bool hidden)
{
    m_locationBtnHidden = hidden;
    QRectF emoticons = m_expressionBtn.frame();
    // The constants give the middle, so half the width comes off: a button 24 wide starts at 19
    // alone, or at 6.5 beside the place button.
    emoticons.moveLeft((hidden ? emoticonsAlone : emoticonsBesidePlace) - emoticons.width() / 2);
    m_expressionBtn.setFrame(emoticons);
    m_locationBtn.setHidden(hidden || !m_isEditoed || m_reply);
}

// The text's height alone decides how high the bar is, so that it never keeps a line that is gone.
void InputBoxView::grow()
{
    const double height = m_field.textHeight();
    // The limit lies just above one line's 16.8, so a single line adds nothing; a text of 33.6
    // raises the bar by 16.8.
    m_growth = height > oneLine ? height - firstLine : 0;
    QRectF field = editingField;
    if (!text().isEmpty() || !m_field.composing().isEmpty()) field.setWidth(writtenFieldWidth);
    field.setHeight(m_field.height());
    m_inputTextBg.setFrame(field);
    updateFrame();
}

void InputBoxView::updateFrame()
{
    const double down = m_dropped ? restingHeight : -m_keyboardHeight;
    // Worked out from the default frame each time, so repeated calls do not add up. The whole bar
    // moves with the keyboard, or down by its resting height when dropped, while growth moves only
    // the top edge: a keyboard of 200 and a growth of 16.8 lift the bottom by 200 and the top by
    // 216.8, besides the strip's top.
    setFrame(m_defaultFrame.translated(0, down).adjusted(0, -m_growth - stripTop(), 0, 0));
}

void InputBoxView::showSettingViewNew()
{
    // A second call closes the panel again.
    if (m_settingView) return removeSettingView();
    if (!m_makePanel) return;
    m_settingView = m_makePanel();
    m_settingView->setFrame({0, 0, frame().width(), panelHeight});
    addChild(m_settingView);
    updateFrame();
}

void InputBoxView::removeSettingView()
{
    if (!m_settingView) return;
    // The member is emptied before the child goes, so that code running during the removal finds
    // no panel.
    removeChild(std::exchange(m_settingView, nullptr));
    updateFrame();
}
