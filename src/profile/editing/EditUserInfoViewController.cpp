/*
 * Edits either the nickname or the signature in one growing field, as m_isChangeNickName decides.
 * Words that the writer adds are marked and then checked once the input method has settled, while
 * saving applies limits of its own. A text that passes goes to ProfileSaves, and the page closes
 * only when that reports success.
 */
#include "EditUserInfoViewController.h"

#include "ProfileSaves.h"

#include <core/formats/CommUtils.h>
#include <core/state/UserControl.h>
#include <core/widgets/notices/Toasts.h>
#include <profile/table/TableScreen.h>

namespace {

constexpr int longestNickname = 20, longestText = 70;

FieldStyle styleOfInput(bool isNickname)
{
    if (isNickname)
        return {
            .name = u"nickname"_s, .pixelSize = 15, .leftInset = 4, .lineWidth = 304, .heights = {40, 40, 2}};
    return {.name = u"signature"_s,
            .pixelSize = 15,
            .lineWidth = 300,
            .heights = {30, 160, 16},
            .returnKey = FieldStyle::Return::BreaksLine};
}

// Each line break becomes one space, so a pasted text of several lines keeps its length.
std::optional<TextChange> onOneLine(TextChange change)
{
    change.inserted.replace(u'\n', u' ');
    return change;
}

void tellSignatureLimit() { Toasts::displayHudError(u"个性签名不能超过70字"_s); }

} // namespace

EditUserInfoViewController::EditUserInfoViewController(bool isChangeNickName)
    : ViewController(u"News/Profile/EditUserInfoView.qml"_s), m_isChangeNickName(isChangeNickName),
      m_nav(CustomNav::defaultCustomNav(isChangeNickName ? u"昵称"_s : u"个性签名"_s, this,
                                        [this] { popIfTopmost(this); },
                                        {[this] { changeTextViewValue(); }, u"保存"_s})),
      m_field(styleOfInput(isChangeNickName), this)
{
    const UserMessage profile = UserControl::profileOfCurrentUser();
    m_field.setText(isChangeNickName ? profile.userName : profile.persionalized);
    if (isChangeNickName) m_field.setFilter(onOneLine);

    // Connected after the stored text was set, so that filling the field does not count as
    // writing.
    connect(&m_field, &GrowingField::changed, this,
            [this](const TextChange &change, GrowingField::Author author) {
                if (author == GrowingField::Author::Writer && !change.isDeletion())
                    m_hasUncheckedWords = true;
            });
    // An input method's step comes as two signals, in either order: the check waits for both.
    for (const auto signal : {&GrowingField::textChanged, &GrowingField::composingChanged})
        connect(&m_field, signal, this, &EditUserInfoViewController::checkWhatWasWritten,
                Qt::QueuedConnection);
    connect(&m_field, &GrowingField::textChanged, this, &EditUserInfoViewController::roomChanged);
    connect(&m_field, &GrowingField::sendWanted, this, &EditUserInfoViewController::changeTextViewValue);
    // The cut is at longestText for a nickname too: one of 25 units stays in the field, and it is
    // saveNickname that enforces the 20.
    connect(&m_field, &GrowingField::editingChanged, this, [this] {
        if (m_isChangeNickName && !m_field.isFirstResponder()) cutToLongestText();
    });
}

// Negative when the text is too long: 75 units give -5.
int EditUserInfoViewController::room() const { return longestText - int(m_field.text().size()); }

// Only what was added counts, so that a text that is too long can be shortened in peace.
void EditUserInfoViewController::checkWhatWasWritten()
{
    // While an input method is composing, the flag is not touched, so the check is made up for
    // when composing ends. The exchange clears it, and the second of the two queued calls then
    // returns here instead of telling the limit twice.
    if (!m_field.composing().isEmpty() || !std::exchange(m_hasUncheckedWords, false)) return;
    // A nickname passes with 20 units, but a signature must have room left: 69 units pass, while
    // 70 end the editing and tell the limit.
    if (m_isChangeNickName ? m_field.text().size() <= longestNickname : room() > 0) return;
    cutToLongestText();
    endEditing();
    m_isChangeNickName ? Toasts::displayHudError(u"不能超过20个字"_s) : tellSignatureLimit();
}

void EditUserInfoViewController::cutToLongestText()
{
    const QString text = m_field.text();
    if (room() < 0) m_field.setText(text.left(LengthRule{LengthRule::Cut, longestText}.kept(text)));
}

void EditUserInfoViewController::changeTextViewValue()
{
    endEditing();
    // A check that is still queued will find the flag cleared and return, so the reader does not
    // get two messages.
    m_hasUncheckedWords = false; // saving has checks of its own
    if (m_saving || !ProfileSaves::hasNetwork()) return;
    m_isChangeNickName ? saveNickname() : saveSignature();
}

void EditUserInfoViewController::saveNickname()
{
    const QString nickname = CommUtils::deleteStrSpace(m_field.text());
    if (nickname.isEmpty()) return Toasts::displayHudError(u"昵称不可为空"_s);
    if (nickname.size() > longestNickname) return Toasts::displayHudError(u"昵称不能超过20字"_s);
    send(nickname);
}

void EditUserInfoViewController::saveSignature()
{
    // The length is measured after deleteStrSpace, but what is sent is only trimmed at its ends.
    if (CommUtils::deleteStrSpace(m_field.text()).size() > longestText) return tellSignatureLimit();
    const QString signature = m_field.text().trimmed();
    send(signature.isEmpty() ? u""_s : signature); // a null text would stay out of the record
}

void EditUserInfoViewController::send(const QString &text)
{
    // Set before the call, because save can call back before it returns, when the edit's user is
    // no longer the current one.
    m_saving = true;
    const ProfileEdit edit{m_isChangeNickName ? ProfileEdit::Nickname : ProfileEdit::Signature, m_user.id(),
                           text};
    ProfileSaves::instance().save(edit, this, [this](bool saved) {
        // After a success it stays true, so that another press cannot send the text again; after a
        // failure the user can retry.
        m_saving = saved; // the page is on its way out then
        if (saved) popIfTopmost(this);
    });
}
