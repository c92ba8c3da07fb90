/*
 * Shows a message meant for another app, and ends with a code for whoever handed it over. The
 * picture is decoded in the background, while the texts can be read at once. Both buttons lead to
 * end(), which takes the callback out of m_ended; the sheet counts as open as long as that is
 * filled.
 */
#include "HandOverSheet.h"

#include <kit/device/Keyboard.h>
#include <kit/device/OutsideApps.h>

#include <kit/Background.h>
#include <kit/look/Photos.h>

namespace {

using ShareClients::App;

QString appName(App app)
{
    // In the order of the App enum, whose values are the indexes.
    static const char *names[] = {"微信", "QQ", "新浪微博", "短信应用"};
    return QString::fromUtf8(names[int(app)]);
}

QString headline(const ShareClients::Message &message)
{
    if (message.app == App::TextMessages) return u"新短信"_s;
    if (message.scene == ShareClients::Scene::Chat) return u"分享到"_s + appName(message.app);
    return message.app == App::QQ ? u"分享到QQ空间"_s : u"分享到微信朋友圈"_s;
}

// Empty when the bytes are no picture.
QUrl previewOf(const QByteArray &bytes)
{
    constexpr QSize size(128, 128);
    const QImage picture = QImage::fromData(bytes);
    if (picture.isNull()) return {};
    // Fits the picture into 128 by 128: one of 1024 by 512 becomes 128 by 64.
    const QByteArray png = Photos::png(picture.scaled(size, Qt::KeepAspectRatio, Qt::SmoothTransformation));
    return png.isEmpty() ? QUrl() : QUrl::fromEncoded("data:image/png;base64," + png.toBase64());
}

} // namespace

HandOverSheet::HandOverSheet(const ShareClients::Message &message, Codes codes,
                             std::function<void(int)> ended)
    : ViewController(u"News/Kit/HandOverView.qml"_s), m_message(message), m_codes(codes),
      m_ended(std::move(ended))
{
    setTitle(headline(message));
}

void HandOverSheet::viewDidLoad()
{
    if (!hasPicture()) return;
    inBackground([bytes = m_message.picture] { return previewOf(bytes); }, this,
                 [this](const QUrl &preview) {
                     m_picture = preview;
                     // Bytes that are no picture are dropped, so that hasPicture() is false before
                     // QML is told.
                     if (preview.isEmpty()) m_message.picture.clear();
                     Q_EMIT pictureChanged();
                 });
}

QString HandOverSheet::notice() const
{
    return u"这台电脑上没有%1，内容将改为复制到剪贴板"_s.arg(appName(m_message.app));
}

void HandOverSheet::setText(const QString &text)
{
    if (std::exchange(m_message.text, text) != text) Q_EMIT textChanged();
}

void HandOverSheet::copy()
{
    if (!isOpen()) return;
    // Comes before text() is read, so that a change it makes to the text is still copied.
    Keyboard::instance().commitComposition();
    QStringList lines{topic(), text(), link()};
    lines.removeAll(QString());
    OutsideApps::copyText(lines.join(u'\n'));
    end(m_codes.success);
}

void HandOverSheet::end(int code)
{
    // Emptied first, so isOpen() is already false when openChanged goes out, and a second end()
    // does nothing.
    const auto ended = std::exchange(m_ended, {});
    if (!ended) return;
    Keyboard::instance().dismiss();
    Q_EMIT openChanged();
    if (!isHosted()) slideEnded();
    ended(code);
}

void HandOverSheet::slideEnded()
{
    if (!isOpen()) leaveCarrier();
}
