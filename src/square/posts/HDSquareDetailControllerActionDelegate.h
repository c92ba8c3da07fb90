#pragma once

#include <square/actions/PostService.h>

// A screen with its own copies of posts. It hears of every praise, comment and deletion that the service has
// confirmed: on a detail page, though that may have been left by then, and on any other screen.
class HDSquareDetailControllerActionDelegate
{
protected:
    // The reports end with the screen.
    explicit HDSquareDetailControllerActionDelegate(QObject *screen)
    {
        QObject::connect(
            &PostService::instance(), &PostService::changed, screen,
            [this](const PostChange &change) { hdSquareDetailMethod4ActionShareMessageWithDic(change); });
    }
    virtual ~HDSquareDetailControllerActionDelegate() = default;

    // The change names its post, which the screen may not have.
    virtual void hdSquareDetailMethod4ActionShareMessageWithDic(const PostChange &change) = 0;
};
