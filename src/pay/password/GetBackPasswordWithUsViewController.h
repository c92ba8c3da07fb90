#pragma once

#include <QPointer>
#include <core/forms/FormScreen.h>

// Tells people that the customer service resets a trade password that they cannot reset themselves.
class CustomerServiceNotice : public FormScreen
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Screens are made in C++")
    Q_PROPERTY(QString text READ text CONSTANT)
    Q_PROPERTY(int boxTop MEMBER m_boxTop CONSTANT)
public:
    // The way back, by either button.
    Q_INVOKABLE virtual void backClick() = 0;

protected:
    CustomerServiceNotice(const QColor &color, int boxTop);

private:
    void backBtnClicked() override { backClick(); }
    static QString text();

    int m_boxTop;
};

// The payer's.
class GetBackPasswordWithUsViewController : public CustomerServiceNotice
{
    Q_OBJECT
public:
    // Its buttons lead back to the given screen; without one, or when that is gone, to the one below.
    explicit GetBackPasswordWithUsViewController(const QColor &color, ViewController *backTo = nullptr);

    void backClick() override;

private:
    QPointer<ViewController> m_backToViewController;
};

// That of "my account": its buttons leave the whole recovery.
class LoginGetBackPassword : public CustomerServiceNotice
{
    Q_OBJECT
public:
    LoginGetBackPassword();

    void backClick() override;
};
