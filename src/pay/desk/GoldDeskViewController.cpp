#include "GoldDeskViewController.h"

#include "../PasswordQuestions.h"
#include "../password/GetBackPasswordWithUsViewController.h"
#include "../password/GetBackPayPasswordViewController.h"
#include "DeterminingPaymentController.h"

#include <kit/dialogs/Alert.h>
#include <kit/text/TextCut.h>

namespace {

constexpr int longestRemark = 100, shortestPassword = 6, longestPassword = 16;

// Page and reader write it on one line. The field lays out all of it, and a page may write any length.
QString onOneLine(const QString &remark)
{
    constexpr int mostShown = 500;
    return TextCut::left(remark, mostShown).replace(u'\r', u' ').replace(u'\n', u' ');
}

} // namespace

GoldDeskViewController::GoldDeskViewController(SharedPayment payment)
    : FormScreen(u"News/Pay/GoldDeskView.qml"_s, u"金币收银台"_s), m_payment(std::move(payment)),
      m_defaultRemark(onOneLine(m_payment->strToPayNum(u"payorInfoDefault"_s))),
      m_textfieldRemarks(new FormField(FormField::Text, u"付款备注"_s, this)),
      m_textFieldPassWord(new FormField(FormField::Password, u"交易密码"_s, this))
{
    nav()->setColor(m_payment->color);
    m_textfieldRemarks->setText(m_defaultRemark);
}

// The default stands in it, whatever the reader has made of the field.
QString GoldDeskViewController::deteString() const
{
    const QString typed = m_textfieldRemarks->text();
    const QString remark = typed.contains(m_defaultRemark) ? typed : m_defaultRemark + typed;
    return remark == u"(null)" || remark == u"<null>" || remark == u"null" ? u""_s : remark;
}

QString GoldDeskViewController::flaw() const
{
    const qsizetype length = m_textFieldPassWord->text().size();
    if (m_textfieldRemarks->text().size() > longestRemark) return u"最多可输入100个字"_s;
    if (length == 0) return u"请输入交易密码"_s;
    return length < shortestPassword || length > longestPassword ? u"密码只能输入6~16位的字符和数字"_s
                                                                 : QString();
}

void GoldDeskViewController::goToPayment()
{
    if (!isOnTop()) return;
    m_payment->dic[u"deteString"_s] = deteString();
    if (const QString why = flaw(); !why.isNull()) return void(Alert::show({}, why, {u"确定"_s}));
    navigationController()->push(
        new DeterminingPaymentController(m_payment, Money::md5HexDigest(m_textFieldPassWord->text())));
}

void GoldDeskViewController::getBackPayPassword()
{
    if (!isOnTop()) return;
    PasswordQuestions::queryPasswordQuestionState(this, [this] {
        if (!isOnTop()) return;
        if (PasswordQuestions::areSet())
            navigationController()->push(new GetBackPayPasswordViewController(m_payment->color));
        else
            navigationController()->push(new GetBackPasswordWithUsViewController(m_payment->color, this));
    });
}
