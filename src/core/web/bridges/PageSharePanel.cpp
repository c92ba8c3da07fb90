/*
 * Leads a chosen share target to its app, fetching the page's facts or a picture first where
 * needed. At most one preparation is kept: m_preparing is both the sign that one runs and the
 * context of its callbacks, so resetting it drops a pending answer and lets the box take choices
 * again. The box is made on first use, and show must come before share and postToSquare, which use
 * it directly.
 */
#include "PageSharePanel.h"

#include "PageShare.h"

#include <core/sharing/ShareIcon.h>
#include <core/sharing/ShareKeys.h>
#include <core/web/screen/WebScreen.h>
#include <core/widgets/notices/Toasts.h>
#include <kit/dialogs/Hud.h>

PageSharePanel::PageSharePanel(WebScreen *screen, SharingDoors::Chosen chosen)
    : m_screen(screen), m_chosen(std::move(chosen))
{
}

ShareBox *PageSharePanel::box()
{
    if (!m_box)
        m_box = SharingDoors::open().shareBox(m_screen, [this](int tag) {
            if (!m_preparing) m_chosen(tag);
        });
    return m_box;
}

void PageSharePanel::show()
{
    box()->show();
    ShareKeys::registerAll();
}

void PageSharePanel::showWithRules(const QString &rulesAddress)
{
    // Comes first, because it makes the box that the next two lines use.
    show();
    m_box->setNavColor(m_screen->nav()->color());
    m_box->setTopHyperlink(u"分享有分成规则说明>>"_s, rulesAddress);
}

void PageSharePanel::close()
{
    if (m_box) m_box->close();
}

QObject *PageSharePanel::beginPreparing()
{
    // Putting in a new object destroys the former one and so ends an earlier preparation. A change
    // of user does the same through the callback.
    m_preparing = std::make_unique<PresentUser>([this] { m_preparing.reset(); });
    return m_preparing.get();
}

void PageSharePanel::readFacts(std::function<void(const std::optional<QJsonObject> &)> then)
{
    PageShare::read(m_screen->page(), beginPreparing(), [this, then = std::move(then)](const auto &facts) {
        // Reset before going on, so that the next step may begin a preparation of its own.
        m_preparing.reset();
        then(facts);
    });
}

void PageSharePanel::share(const AppShareObject &record, const QString &picture, int tag)
{
    // A text message carries no picture, so none is fetched.
    if (ShareTargets::withTag(tag).type == ShareType::TextMessage) return m_box->share(record, tag);
    withIcon(record, picture, [this, tag](const AppShareObject &whole) { m_box->share(whole, tag); });
}

void PageSharePanel::shareEnvelope(const AppShareObject &envelope, ShareType type)
{
    const auto send = [this, type](const AppShareObject &record) {
        SharingDoors::open().shareTo(type, record, m_screen);
    };
    // These three get the link behind the words, as in "text link", and wait for the icon; other
    // targets get the envelope unchanged.
    if (type != ShareType::Weibo && type != ShareType::QQ && type != ShareType::Qzone) return send(envelope);
    AppShareObject record = envelope;
    record.shareContent += u' ' + record.shareGotoUrl;
    withIcon(record, record.shareIcon, send);
}

void PageSharePanel::postToSquare(const QVariantMap &entries) { m_box->postToSquare(entries); }

void PageSharePanel::withIcon(AppShareObject record, const QString &picture,
                              std::function<void(const AppShareObject &)> then)
{
    if (picture.isEmpty()) return then(record);
    QObject *context = beginPreparing();
    const Hud *sign = Hud::show({.waiting = true, .canBeLeft = true}, m_screen);
    // Whatever ends the preparation, be it the picture, a change of user or the reader leaving,
    // destroys the context and so takes the sign away.
    connect(context, &QObject::destroyed, sign, &Hud::hide);
    // Queued, because the reset hides the sign, which should first be done with its own signal.
    connect(
        sign, &Hud::left, context, [this] { m_preparing.reset(); }, Qt::QueuedConnection);
    ShareIcon{picture}.load(context, [this, record, then = std::move(then)](const QByteArray &png) {
        m_preparing.reset();
        AppShareObject whole = record;
        whole.shareIconData = png;
        then(whole);
    });
}
