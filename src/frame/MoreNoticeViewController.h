#pragma once

#include <core/CustomNav.h>
#include <core/Doors.h>

// Stands in the place of the reader's own page in an app without one, and leads to his account.
class MoreNoticeViewController : public MorePage
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Screens are made in C++")
    Q_PROPERTY(CustomNav *nav READ nav CONSTANT)
public:
    explicit MoreNoticeViewController(const QString &title);

    // The reader's own page, or this notice.
    static MorePage *morePage(const QString &title);

    void CombinedData(int) override {}
    void showAlertPoint() override {}

    CustomNav *nav() const { return m_nav; }
    Q_INVOKABLE void openAccount() { Doors::knock(Doors::open().accountManage, nullptr); }

private:
    CustomNav *m_nav;
};
