#pragma once

#include <core/state/PresentUser.h>
#include <core/widgets/bar/WayBack.h>
#include <core/writing/input/GrowingField.h>

// The page on which the user writes a new nickname or signature. Limits count UTF-16 units.
class EditUserInfoViewController : public ViewController
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Screens are made in C++")
    Q_PROPERTY(CustomNav *nav READ nav CONSTANT)
    Q_PROPERTY(bool isChangeNickName MEMBER m_isChangeNickName CONSTANT)
    Q_PROPERTY(GrowingField *field READ field CONSTANT)
    // How much more a signature may hold.
    Q_PROPERTY(int room READ room NOTIFY roomChanged)
public:
    // It begins with what the stored profile holds.
    explicit EditUserInfoViewController(bool isChangeNickName);

    CustomNav *nav() const { return m_nav; }
    GrowingField *field() { return &m_field; }
    int room() const;

    // The button "保存".
    void changeTextViewValue();
    Q_INVOKABLE void endEditing() { m_field.resignFirstResponder(); }

Q_SIGNALS:
    void roomChanged();

protected:
    void viewDidAppear() override { m_field.becomeFirstResponder(); }
    void viewWillDisappear() override { endEditing(); }

private:
    void checkWhatWasWritten();
    void cutToLongestText();
    void saveNickname();
    void saveSignature();
    void send(const QString &text);

    bool m_isChangeNickName;
    PresentUser m_user{[this] { popIfTopmost(this); }};
    CustomNav *m_nav;
    GrowingField m_field;
    bool m_hasUncheckedWords = false;
    bool m_saving = false;
};
