#pragma once

#include <core/doors/ProfileDoors.h>
#include <core/widgets/CustomNav.h>

// Stands in the place of the reader's own page in an app without one, and leads to the account.
class MoreNoticeViewController : public MorePage
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Screens are made in C++")
    Q_PROPERTY(CustomNav *nav READ nav CONSTANT)
    Q_PROPERTY(QString reader READ reader NOTIFY changed)
    Q_PROPERTY(bool pointed READ isPointed NOTIFY changed)
public:
    explicit MoreNoticeViewController(const QString &title);

    // The reader's own page, or this notice.
    static MorePage *morePage(const QString &title);

    void CombinedData(int) override { Q_EMIT changed(); }
    void showAlertPoint() override { Q_EMIT changed(); }

    CustomNav *nav() const { return m_nav; }
    // Who is logged in.
    QString reader() const;
    // Something new has come for that user.
    bool isPointed() const;
    Q_INVOKABLE void openAccount();

Q_SIGNALS:
    void changed();

private:
    CustomNav *m_nav;
};
