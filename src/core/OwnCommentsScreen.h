#pragma once

// Marks the screen with the reader's own comments and favourites, which the app closes at a logout.
class OwnCommentsScreen
{
public:
    virtual ~OwnCommentsScreen() = default;
};
