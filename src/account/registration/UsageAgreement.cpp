#include "UsageAgreement.h"

#include "ZVMAPPProtocolViewController.h"

UsageAgreement::UsageAgreement(AccountScreen *screen) : QObject(screen), m_screen(screen)
{
    QJSEngine::setObjectOwnership(this, QJSEngine::CppOwnership);
}

void UsageAgreement::setReadProtocol(bool accepted)
{
    m_isReadProtocol = accepted;
    enableRegister(accepted);
}

void UsageAgreement::enableRegister(bool enabled)
{
    m_registerEnabled = enabled;
    Q_EMIT changed();
}

void UsageAgreement::showZenvorProtocol() { m_screen->present(new ZVMAPPProtocolViewController); }
