#pragma once

#include <QTemporaryDir>
#include <chat/ZVNaviBootViewController.h>
#include <chat/bubbles/records/MessageModel.h>
#include <core/pictures/pager/PicturePager.h>
#include <memory>

// The pictures of a conversation, one a page, to enlarge and to save.
class SeePhotosViewController : public ZVNaviBootViewController
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Screens are made in C++")
    Q_PROPERTY(PicturePager *pager READ pager CONSTANT)
public:
    // A row whose picture is not on this phone gives no page. It opens on that message's, else on the first.
    SeePhotosViewController(const QList<MessageModel> &rows, const QString &messageId);
    ~SeePhotosViewController() override;

    PicturePager *pager() { return m_pager; }
    const QList<MessageModel> &picArray() const { return m_picArray; }
    // The one on display.
    int lastPage() const { return m_lastPage; }

    // Saves the picture on display to the album, and says how that went.
    Q_INVOKABLE void downLoadImage();

protected:
    void viewDidLoad() override;

private:
    void creatNavBar();
    void showChatPicWithphotos();
    void showPage(int page);

    QList<MessageModel> m_picArray;
    int m_lastPage = 0;
    PicturePager *m_pager;
    std::shared_ptr<QTemporaryDir> m_files; // the pager shows files, and rows hold their pictures as bytes
};
