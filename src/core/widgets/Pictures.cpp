/*
 * Turns a picture's name into a glyph and a colour through one fixed table. The glyph and the
 * colour are looked up separately, and the PNG is made by asking for both and painting the glyph
 * with the icon font. A few rows have no colour of their own and take the theme's at the moment of
 * the call. An unknown name gets a grey question mark and a line in the log, so a caller always
 * has something to draw.
 */
#include "Pictures.h"

#include <QHash>
#include <QPainter>
#include <core/state/UserControl.h>
#include <kit/Log.h>
#include <kit/look/Photos.h>

namespace {

// One row of the table. Both pointers refer to string literals, so a row owns nothing and can be
// copied freely. The colour may be brandColor, which has to be tested for before it is read as
// text.
struct Drawn
{
    const char *glyph;
    const char *color;
};

// Marks a row that takes the theme's colour. Null differs from the address of every literal, so
// comparing pointers is enough to tell these rows apart.
constexpr const char *brandColor = nullptr;

// The reference points into one of two function statics, the table or the fallback, so it stays
// valid after the call. Names must match exactly, case included: "ZVFB_backArrow" is found,
// "zvfb_backarrow" gets the fallback.
const Drawn &drawn(const QString &name)
{
    // Filled at the first call and constant from then on. A name should stand here once, because a
    // later row with the same key would silently replace the earlier one. The spelling of a key is
    // part of the contract: CustomNav asks for "gallertDetail-zan" and "galleryDetail-zan_hover"
    // just as they stand, so a key can only be changed together with its callers. The Chinese keys
    // are read as UTF-8, so the file has to keep that encoding.
    static const QHash<QString, Drawn> pictures{
        {"top-fanhuinew", {"arrow_back_ios_new", "white"}},
        {"title-down", {"arrow_drop_down", "white"}},
        {"title-up", {"arrow_drop_up", "white"}},
        {"table-coin", {"monetization_on", "#f7b500"}},
        {"table-record", {"receipt_long", "#428ad1"}},
        {"Gold-ture", {"check", "#39b359"}},
        {"sad-face", {"sentiment_dissatisfied", "#c3c8ce"}},
        {"gallertDetail-zan", {"thumb_up_off_alt", "white"}},
        {"galleryDetail-zan_hover", {"thumb_up", "#ffd54a"}},
        {"gallertDetail-pinglun", {"chat_bubble_outline", "white"}},
        {"gallertDetail-fengxiang", {"ios_share", "white"}},
        {"gallertDetail-xiazai", {"file_download", "white"}},
        {"gallertDetailshouchang", {"star_border", "white"}},
        {"galleryDetail-shouchang_hover", {"star", "#ffd54a"}},
        {"galleryCryFace", {"sentiment_dissatisfied", "#8a9099"}},
        {"hotSpot_default", {"image", "#5d646d"}},
        {"ZV_author", {"person_outline", "white"}},
        {"authorinfo-head2", {"person", "#c3c8ce"}},
        {"authorinfo-zan-ico", {"thumb_up_off_alt", "#8a9099"}},
        {"NewsDetail-qun", {"forum", "white"}},
        {"NewsDetail-dot", {"fiber_manual_record", "#ff3b30"}},
        {"gold_earn", {"monetization_on", "#ffc61a"}},
        {"nob-fanhuinew", {"arrow_back_ios_new", "white"}},
        {"btn_notice_comment", {"sms", "#576b95"}},
        {"btn_notice_comment_pressed", {"sms", "#97aad0"}},
        {"bg_notice_comment_likeicon", {"favorite_border", "white"}},
        {"bg_notice_comment_likeicon_pressed", {"favorite", "#ff6b6b"}},
        {"bg_notice_comment_writeicon", {"chat_bubble_outline", "white"}},
        {"bg_notice_comment_writeicon_pressed", {"chat_bubble", "white"}},
        {"nobconnect_lost", {"forum", "#c3c8ce"}},
        {"setMu", {"menu", "white"}},
        {"ads_gold", {"monetization_on", "#ffb300"}},
        {"cc_btn_card_pressed", {"person", "#c3c8ce"}},
        {"nob_user_header", {"person", "#c3c8ce"}},
        {"cc_ic_npc", {"support_agent", "#8fa6bf"}},
        {"ic_npc_list", {"headset_mic", "#f5a623"}},
        {"ic_menu_input", {"edit", "white"}},
        {"HDfail", {"forum", "#c3c8ce"}},
        {"wd-successwd", {"check_circle", "#39b359"}},
        {"wd-failure", {"cancel", "#e5533d"}},
        {"ic_chat_square", {"groups", "#3fb27f"}},
        {"sendMsg_faile", {"error", "#ff3b30"}},
        {"cc_btn_image_pressed", {"image", "#c3c8ce"}},
        {"xx_page_yuyinbf_y1", {"wifi_1_bar", "#6b7480"}},
        {"xx_page_yuyinbf_y2", {"wifi_2_bar", "#6b7480"}},
        {"xx_page_yuyinbf_y3", {"wifi", "#6b7480"}},
        {"xx_page_yuyinbf_z1", {"wifi_1_bar", "#2f6fb3"}},
        {"xx_page_yuyinbf_z2", {"wifi_2_bar", "#2f6fb3"}},
        {"xx_page_yuyinbf_z3", {"wifi", "#2f6fb3"}},
        {"ic_system_msg", {"campaign", "#428ad1"}},
        {"ic_communication_components", {"support_agent", "#f5a623"}},
        {"adMoney", {"redeem", "#e5533d"}},
        {"adCustom", {"support_agent", "#e5533d"}},
        {"adNewicon", {"paid", "#e5533d"}},
        {"female", {"female", "#f2709c"}},
        {"male", {"male", "#428ad1"}},
        {"icon-57", {"article", brandColor}},
        {"icon-120", {"article", brandColor}},
        {"xq_ico_47", {"receipt_long", "#f08a24"}},
        {"fenxiang_ico", {"share", "#39b359"}},
        {"shousuo_ico", {"search", "#3978b3"}},
        {"shezhi_ico", {"settings", "#6d7682"}},
        {"guanyu_ico", {"info", "#8e6fd0"}},
        {"icon-114", {"article", "white"}},
        {"ZVFB_backArrow", {"arrow_back_ios_new", "white"}},
        {"ZVFB_inputtextrevocation", {"send", brandColor}},
        {"ZVPI_backArrow", {"arrow_back_ios_new", "white"}},
        {"ZVPI_defaultHeader", {"business", "#c3c8ce"}},
        {"Publish-Default-Avatar", {"business", "#c3c8ce"}},
        {"gp-goFarwod", {"chevron_right", "#333333"}},
        {"more-ico", {"chevron_right", "#c3c8ce"}},
        {"more-right-ico(1)", {"check", "#39b359"}},
        {"touxiang_ico", {"person", "#c3c8ce"}},
        {"Default-Avatar", {"person", "#c3c8ce"}},
        {"btn_card_normal", {"person", "#c3c8ce"}},
        {"我的信息", {"badge", "#428ad1"}},
        {"我的帐户", {"verified_user", "#39b359"}},
        {"我的金币", {"monetization_on", "#f7b500"}},
        {"我的消息", {"sms", "#38a3e8"}},
        {"我的订单", {"receipt_long", "#f08a24"}},
        {"我的推广红包", {"redeem", "#e5533d"}},
        {"我的众销红包", {"storefront", "#ec6a9c"}},
        {"我的众筹红包", {"volunteer_activism", "#8e6fd0"}},
        {"dianjidenglv", {"login", "#c3c8ce"}},
        {"nv", {"female", "#ec6a9c"}},
        {"nan", {"male", "#428ad1"}},
        {"woman-ico", {"female", "#ec6a9c"}},
        {"man-ico", {"male", "#428ad1"}},
        {"list-empty", {"inbox", "#c3c8ce"}},
        {"search-empty", {"search_off", "#c3c8ce"}},
        {"comment", {"chat_bubble_outline", "#c3c8ce"}},
        {"newsdetail-wufaxianshi-ico", {"cloud_off", "#c3c8ce"}},
        {"ZVTW_more_operation-ico", {"more_horiz", "white"}},
        {"checkbigimage-xiazhaio", {"file_download", "white"}},
        {"galleryTujidefaut-tu", {"image", "#5d646d"}},
        {"NewsDetail-zhanweitu00000", {"hide_image", "#5d646d"}},
        {"image_damage", {"broken_image", "#5d646d"}},
        {"friends_sends_pictures_select_icon_unselected", {"radio_button_unchecked", "white"}},
        {"friends_sends_pictures_select_icon_selected", {"check_circle", "#1aad19"}},
        {"ic_select_normal", {"radio_button_unchecked", "white"}},
        {"ic_select_pressed", {"check_circle", "white"}},
        {"Clese_Pregres", {"cancel", "#6d7682"}},
        {"bg_add_pic", {"add", "#b4b4b4"}},
        {"ic_menu_delete", {"delete_outline", "white"}},
        {"ic_menu_link", {"more_horiz", "white"}},
        {"ic_menu_download", {"file_download", "white"}},
        {"hd_square_topic_picker_hash", {"tag", "#576b95"}},
        {"hd_square_topic_picker_hash_symbol", {"tag", "#8a9099"}},
        {"NewsDetail_collect-ico", {"star_border", "#6d7682"}},
        {"NewsDetail_Dark_collect-ico", {"star", "#f5a623"}},
        {"NewsDetail_report", {"outlined_flag", "#6d7682"}},
        {"sheZhi-chakanzuozhe", {"person_outline", "#6d7682"}},
        {"sheZhi-chakanzuozhefuzhilianjie", {"link", "#6d7682"}},
        {"ping_lun_1", {"chat_bubble_outline", "#3478f6"}},
        {"NewsDetail_share-ico", {"ios_share", "#6d7682"}},
        {"share-weixin", {"question_answer", "#2dbe60"}},
        {"share-duanxin", {"sms", "#f5a623"}},
        {"share-pengyouquan", {"camera", "#62b93c"}},
        {"share-xinlang", {"campaign", "#e8553e"}},
        {"share-qqkongjian", {"star", "#f7c11e"}},
        {"share-qq", {"mood", "#38a3e8"}},
        {"NewsDetail_more-ico", {"more_horiz", "#6d7682"}},
        {"InputText_expression-ico", {"sentiment_satisfied_alt", "#6d7682"}},
        {"keyboard_accesstory_emotion_icon", {"sentiment_satisfied_alt", "#6d7682"}},
        {"keyboard_accesstory_keyboard_icon", {"keyboard", "#6d7682"}},
        {"xx_btn_yy", {"mic_none", "#6d7682"}},
        {"xx_page_yy_luyin", {"mic", "white"}},
        {"xx_page_yy_quxiao", {"undo", "white"}},
        {"xx_page_yy_shijianduan", {"priority_high", "white"}},
        {"xx_btn_gd", {"add_circle_outline", "#6d7682"}},
        {"cc_btn_card_normal", {"photo", "#6d7682"}},
        {"cc_btn_image_normal", {"photo_camera", "#6d7682"}},
        {"InputText_location-ico", {"place", "#b4b4b4"}},
        {"fact_location-ico", {"add_location_alt", "#6d7682"}},
        {"InputText_revocation-ico", {"send", brandColor}},
        {"pinglun", {"chat_bubble_outline", "#8a9099"}},
        {"bianji_ico", {"edit", "#5d646d"}},
        {"weidonglu_touxiang", {"login", "#8a9099"}},
        {"connect_lost", {"cloud_off", "#c3c8ce"}},
        {"respond_1", {"expand_more", "#428ad1"}},
        {"respond_2", {"expand_less", "#428ad1"}},
        {"allcomment-location-ico", {"place", "#999999"}},
        {"top-bianji", {"edit", "white"}},
        {"pleaselook", {"hourglass_empty", "#c3c8ce"}},
        {"myrankinghead", {"person", "#f7b500"}},
        {"uparrow", {"arrow_drop_up", "#e5533d"}},
        {"downarrow", {"arrow_drop_down", "#39b359"}},
        {"nochange", {"remove", "#c3c8ce"}},
    };
    static const Drawn unknown{"help_outline", "#9aa0a6"};
    const auto found = pictures.constFind(name);
    // Written at each lookup, not once per name: png() looks its name up twice, for the colour and
    // for the glyph, so one call with an unknown name can leave two lines.
    if (found == pictures.cend()) qCWarning(moduleLog, "no picture is called %s", qPrintable(name));
    // Both branches are lvalues of the same const type, so this refers to the stored row itself. A
    // lookup by value, such as value(), would return a reference to a temporary that is already
    // gone.
    return found == pictures.cend() ? unknown : *found;
}

} // namespace

// The result is a word such as "arrow_drop_up", not a single character. The icon font's ligatures
// turn the word into one sign, so it must be drawn with that font and left unsplit.
QString Pictures::glyph(const QString &name) { return QString::fromLatin1(drawn(name).glyph); }

// Theme rows are worked out anew at each call: "icon-57" follows UserControl::themeColor(), while
// "icon-114", with the same glyph, stays white.
QColor Pictures::color(const QString &name)
{
    const char *color = drawn(name).color;
    // The test has to come before the conversion, because a null string would give an invalid
    // colour. The other rows hold either "#rrggbb" or a colour name such as "white", and QColor
    // reads both.
    return color == brandColor ? UserControl::themeColor() : QColor(QLatin1String(color));
}

// Paints anew at each call and keeps nothing. It draws text, so it needs a running
// QGuiApplication.
QByteArray Pictures::png(const QString &name)
{
    constexpr int side = 114;
    QImage picture(side, side, QImage::Format_ARGB32_Premultiplied);
    // A new QImage holds uninitialised memory; without this the area around the glyph would show
    // noise instead of being clear.
    picture.fill(Qt::transparent);
    QFont icons(u"Material Icons"_s);
    // Set in pixels, not points, so that the glyph fills the 114 pixel square whatever the density
    // of the screen.
    icons.setPixelSize(side);
    // Subpixel smoothing would leave coloured fringes that suit one screen's pixel order, and they
    // would be fixed in the picture's bytes.
    icons.setStyleStrategy(QFont::NoSubpixelAntialias);
    QPainter painter(&picture);
    painter.setFont(icons);
    painter.setPen(color(name));
    painter.drawText(picture.rect(), Qt::AlignCenter, glyph(name));
    // The painter has to let go of the picture before it is read; its destructor would run only
    // after the return value is made.
    painter.end();
    return Photos::png(picture);
}
