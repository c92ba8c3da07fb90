#pragma once

#include <core/state/PresentUser.h>
#include <core/web/screen/WebScreen.h>

// The platform's pages on which people prove who they are, with a bar of their own at the bottom. They close
// when another reader comes.
class CertificationPage : public WebScreen
{
    Q_OBJECT
public:
    CertificationPage(const QString &soruceURL, const QColor &color);

    // The certification page of a user.
    static QString addressFor(const QString &userId);

private:
    PresentUser m_user{[this] { leave(); }};
};
