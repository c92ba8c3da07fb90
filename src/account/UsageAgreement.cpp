#include "UsageAgreement.h"

#include "ZVMAPPProtocolViewController.h"

UsageAgreement::UsageAgreement(ViewController *screen) : QObject(screen)
{
    QJSEngine::setObjectOwnership(this, QJSEngine::CppOwnership);
}

void UsageAgreement::accept()
{
    m_accepted = false;
    toggle();
}

void UsageAgreement::enableRegister(bool enabled)
{
    m_registerEnabled = enabled;
    Q_EMIT changed();
}

void UsageAgreement::toggle()
{
    m_accepted = !m_accepted;
    enableRegister(m_accepted);
}

void UsageAgreement::read() { ZVMAPPProtocolViewController::present(); }
