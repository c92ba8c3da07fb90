#include "GalleryDetailViewController.h"

#include <core/access/payAndAuthority.h>
#include <core/doors/FrameDoors.h>
#include <core/service/NetEngine.h>
#include <core/state/DefaultsKeys.h>
#include <core/state/Notifications.h>
#include <core/widgets/notices/Toasts.h>
#include <kit/NotificationCenter.h>
#include <kit/screens/NavigationController.h>
#include <kit/screens/OnDisplay.h>
#include <kit/storage/UserDefaults.h>

namespace {

constexpr qsizetype mostTiles = 4;

QList<PagerPicture> pagesOf(const QList<Photo> &photos, const QString &title)
{
    QList<PagerPicture> pages;
    for (const Photo &photo : photos)
        pages.append({.address = photo.PhotoUrl,
                      .title = title,
                      .pageText = u"%1/%2"_s.arg(pages.size() + 1).arg(photos.size()),
                      .content = photo.photpDesc});
    return pages;
}

} // namespace

GalleryDetailViewController::GalleryDetailViewController(const Reading &reading)
    : ViewController(u"News/Photos/GalleryDetailView.qml"_s), m_reading(reading),
      m_verdicts(reading.news, this), m_favorite(reading.news.newsId, Favorite::Memory::None),
      m_composer(reading.news.newsId)
{
    setTitle(reading.news.newsTitle);
    m_carousel.captioned = true;
    m_carousel.placeholder = u"hotSpot_default"_s;
    connect(&m_carousel, &PicturePager::putThekeyboard, this, &GalleryDetailViewController::putThekeyboard);
    connect(&m_carousel, &PicturePager::hidenBar, this, &GalleryDetailViewController::hidenBar);
    connect(&m_carousel, &PicturePager::willBeginDragging, this,
            &GalleryDetailViewController::willBeginDragging);
    connect(&m_carousel, &PicturePager::didEndScrolling, this, &GalleryDetailViewController::placeBars);
    connectBottomBar();
}

GalleryDetailViewController::~GalleryDetailViewController()
{
    delete existingItem(); // before the members that it shows
    for (QObject *asker : std::initializer_list<QObject *>{this, &m_verdicts, &m_favorite})
        NetEngine::sharedInstance()->cancelRequestInDelegate(asker);
}

void GalleryDetailViewController::viewDidLoad()
{
    loadPages();
    m_verdicts.ex_praiseAction();
    findAuthorAction();
    m_favorite.fqQueryFavorite();
    askForCommentCount();
}

void GalleryDetailViewController::viewWillAppear()
{
    if (m_reading.origin != Origin::WindowRoot && m_reading.origin != Origin::OverWindow)
        FrameDoors::open().hideMainMenu(true);
    NotificationCenter::instance().observe(Notifications::photoIndexChanged, this,
                                           [this](const Notification &) { isShowed(); });
}

void GalleryDetailViewController::viewDidDisappear()
{
    NotificationCenter::instance().forget(this, Notifications::photoIndexChanged);
}

void GalleryDetailViewController::loadPages()
{
    m_complaint.clear();
    showFace(Face::Loading);
    if (const GalleryItems seen = GalleryItems::cached(currentNews().newsId); !seen.isEmpty())
        return showPages(seen);
    NetEngine::sharedInstance()->v3NewsQueryRecommends(
        currentNews().newsId, this,
        std::bind_front(&GalleryDetailViewController::newsQueryRecommendsCallback, this));
}

void GalleryDetailViewController::newsQueryRecommendsCallback(const BSAPIResponse &response)
{
    const bool answered = response.retCode == BSAPIResponse::Success;
    const GalleryItems set = answered ? GalleryItems::from(response.jsonResponse) : GalleryItems();
    if (set.isEmpty()) {
        m_complaint = answered ? u"获取数据失败"_s : response.complaint();
        whenOnDisplay(this, [this] {
            if (!m_complaint.isEmpty()) Toasts::displayHudError(std::exchange(m_complaint, {}));
        });
        return showFace(Face::Failed);
    }
    if (!set.photos.isEmpty()) GalleryItems::cache(currentNews().newsId, response.jsonResponse);
    showPages(set);
}

void GalleryDetailViewController::showPages(const GalleryItems &set)
{
    m_items = set;
    m_carousel.setPictures(pagesOf(set.photos, currentNews().newsTitle), !set.recommended.isEmpty());
    placeBars();
    showFace(Face::Pages);
}

void GalleryDetailViewController::showFace(Face face)
{
    m_face = face;
    Q_EMIT pagesChanged();
}

QList<NewsRow> GalleryDetailViewController::tiles() const
{
    QList<NewsRow> rows;
    for (const News &set : m_items.recommended.mid(0, mostTiles)) rows.emplaceBack(set);
    return rows;
}

void GalleryDetailViewController::hidenBar()
{
    m_isShowing = !m_isShowing;
    placeBars();
}

// While the pages move. Who has been to the recommended sets gets the bars back only when a photo rests.
void GalleryDetailViewController::isShowed()
{
    if (!m_isDex) m_carousel.setBarsHidden(m_isShowing);
}

// The recommended sets have a bar of their own.
void GalleryDetailViewController::placeBars()
{
    const bool isTu_Ku = m_carousel.isOnLastPage();
    if (isTu_Ku) {
        m_isDex = true;
        putThekeyboard();
    }
    m_carousel.setBarsHidden(m_isShowing || isTu_Ku);
}

void GalleryDetailViewController::openRecommended(const NewsRow &tile)
{
    if (!isOnTop()) return;
    // What has been paid for opens; who has only asked may have gone on to other pages meanwhile.
    const auto open = [this, page = m_carousel.currentIndex()](const News &set, bool justPaid) {
        if (justPaid || (isOnTop() && page == m_carousel.currentIndex())) expush_mothed(set);
    };
    payAndAuthority::check(tile.news, ReadingCallers::recommendedSets, this, open);
}

void GalleryDetailViewController::expush_mothed(const News &set)
{
    GalleryContext context = GalleryContext::chosen(GalleryContext::Viewer, set, m_items.recommended);
    context.isRecommendAtlas = true;
    context.superGalleryVC = context.galleryViewControl = this;
    context.superArray = m_items.photos;
    context.grandPaArray = m_reading.gallery.fatherArray;
    context.grandPaDel = m_reading.opener;
    UserDefaults::standard().set(DefaultsKeys::photoSetRead + set.newsId, true);
    UserDefaults::standard().synchronize();
    push(new GalleryDetailViewController({.news = set, .opener = this, .gallery = context}));
}

void GalleryDetailViewController::leftBtnClik()
{
    if (!isOnTop()) return;
    auto *opener = dynamic_cast<ReadingOpener *>(m_reading.opener.data());
    leave(false);
    if (opener) opener->delay();
}

void GalleryDetailViewController::willBeginDragging()
{
    const bool beforeFirst =
        m_carousel.currentIndex() == 0 && m_carousel.direction() == PicturePager::Direction::Right;
    if (beforeFirst && isOnTop()) leave(true);
}

void GalleryDetailViewController::leave(bool animated)
{
    putThekeyboard();
    if (m_reading.origin == Origin::WindowRoot) return FrameDoors::open().backToHome();
    if (m_reading.origin == Origin::OverWindow) return navigationController()->leaveCarrier();
    navigationController()->pop(animated);
}
