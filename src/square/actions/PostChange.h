#pragma once

#include <square/data/records/HDNoticeMain.h>

// What the reader has done to a post, and the service has confirmed.
struct PostChange
{
    enum Type { Deleted = 0, Commented = 1, Praised = 2, PraiseWithdrawn = 3 };

    Type type = Deleted;
    QString postId;
    HDNoticeComment comment = {};
    HDNoticePraise praise = {};

    // For a screen that holds its own copy of the post. A comment or praise goes to the end. With a limit,
    // only the last comments stay, and the post then says that it has more.
    void applyTo(HDNoticeMain &post, qsizetype mostComments = 0) const;
    void applyToStore() const;
};
