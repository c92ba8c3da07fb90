/*
 * Answers those reports of the cells that lead away from a post, in one way for all screens.
 * Several reports share a destination, so they are passed on to one another here. Praising,
 * deleting, commenting and copying are left to the class that derives from this one, which reaches
 * the screen and its manner through the protected getters.
 */
#pragma once

#include "PostManner.h"

#include <square/cells/HDMicroShareTableViewCelldelegate.h>

class ViewController;

// The half of the cells' interface that leads from a post to other screens and programs.
class PostLinks : public HDMicroShareTableViewCelldelegate, public HDAdvHotTableViewCellDelegate
{
public:
    // The screen is not owned and must outlive this object.
    PostLinks(ViewController *screen, PostManner manner) : m_screen(screen), m_manner(std::move(manner)) {}

    void isLoginWithController() override;
    void pushToParticularsViewController(const HDNoticeMain &post) override;
    void pushtoUserShare(const HDNoticePraise &praise) override;
    void supportIconClick(const HDNoticePraise &praise) override { pushtoUserShare(praise); }
    void pushtoUserFromComment(const HDNoticeComment &comment) override;
    void pushToSeePhotoViewController(int photo, const HDNoticeMain &post) override;
    void popDetail(const HDNoticeMain &post) override;
    void moreComment(const HDNoticeMain &post) override { popDetail(post); }
    void pushToNewsViewController(const QString &address, const HDNoticeMain &post) override;
    void makeCall(const QString &number) override;
    void appSourcesClick(const HDNoticeMain &post) override;
    void HDAdvHotTableViewCellDelegateAction(const HDCHotData &hotData) override;
    // Not part of the cells' interface: the hot row's action calls it for direct sale.
    void directSellAction();

protected:
    ViewController *screen() const { return m_screen; }
    const PostManner &manner() const { return m_manner; }

private:
    void visit(const HDOrgUserInfoShortDTO &user, const QString &userId, const QString &appId);
    void browse(const QString &address, const QString &title);

    ViewController *m_screen;
    // Const, so a screen's manner cannot change while closures hold copies of it.
    const PostManner m_manner;
};
