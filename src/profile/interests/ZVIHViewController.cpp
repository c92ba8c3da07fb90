#include "ZVIHViewController.h"

#include <core/records/Records.h>
#include <core/state/PresentUser.h>
#include <core/widgets/notices/Toasts.h>
#include <kit/dialogs/Alert.h>
#include <kit/dialogs/Hud.h>
#include <kit/text/Values.h>

ZVIHButton ZVIHButton::from(const QJsonValue &entry)
{
    return {Values::text(entry[u"InterestId"]), Values::text(entry[u"InterestName"]).simplified(),
            Values::int32(entry[u"SortNum"]), Values::flag(entry[u"IsCheck"])};
}

ZVIHViewController::ZVIHViewController(ZVInterests &library)
    : ViewController(u"News/Profile/InterestsView.qml"_s), m_library(library),
      m_nav(CustomNav::defaultCustomNav(u"兴趣设置"_s, this, [this] { back(); },
                                        {[this] { setUserInterests(); }, u"完成"_s})),
      m_buttons(this)
{
    m_nav->setColor(library.ZVIH_CUSTOMCOLOR);
    PresentUser::follow(this, [this] { back(); });
}

void ZVIHViewController::remind(const QString &message)
{
    Alert::show(u"温馨提示"_s, message, {u"知道了"_s});
}

void ZVIHViewController::initInterests()
{
    m_buttons.replace(recordList<ZVIHButton>(m_library.ZVIH_INTERESTSARR));
}

void ZVIHViewController::setIntersetState(const QString &interestId)
{
    m_wasTapped = true;
    const bool wasChosen = selectedIds().contains(interestId);
    QList<ZVIHButton> buttons = m_buttons.records();
    for (ZVIHButton &button : buttons)
        if (button.interestId == interestId) button.isCheck = !wasChosen;
    m_buttons.replace(buttons);
}

QStringList ZVIHViewController::selectedIds() const
{
    QStringList ids;
    for (const ZVIHButton &button : m_buttons.records())
        if (button.isCheck) ids.append(button.interestId);
    ids.removeDuplicates();
    return ids;
}

void ZVIHViewController::setUserInterests()
{
    constexpr int fewest = 3;
    const qsizetype chosen = selectedIds().size();
    if (chosen >= fewest) return save();
    remind(chosen == 0 && !m_wasTapped ? u"您还没有选择哟！"_s : u"请至少选择三项"_s);
}

// The slide keeps the second half of a double tap from the back button below.
void ZVIHViewController::back()
{
    if (ViewController *host = parentController()) host->removeChild(this, ScreenList::Slide::FromRight);
}

void ZVIHViewController::save()
{
    Hud *sign = Hud::show({.text = u"保存中....."_s, .waiting = true, .dimmed = true}, this);
    const ZVInterests::Choice choice{m_library.ZVIH_USERID, m_library.ZVIH_APPID, selectedIds(),
                                     m_library.ZVIH_AUTHCONTENT, u"AppId"_s};
    ZVInterests::setUserInterests(choice, this, [this, sign = QPointer(sign)](const QJsonValue &reply) {
        const bool saved = Values::flag(reply[u"IsSuccess"]);
        saveEnded(saved);
        if (!sign) return;
        sign->setText(saved ? u"保存成功"_s : u"保存失败"_s);
        sign->hideAfter(readingTime);
    });
}

void ZVIHViewController::saveEnded(bool saved)
{
    if (m_tCell) m_tCell->offerReward(false);
    if (!saved) m_library.ZVIH_ISFIRST = false;
}

void ZVIHViewController::isFirstSetInterestsWithGoldNum(quint64 coins)
{
    if (std::exchange(m_library.ZVIH_ISFIRST, false)) Toasts::earnMoneyWithCount(coins, {.always = true});
}
