#pragma once

#include <QString>

// What the rows of a table need to know of their conversation.
struct ConversationLook
{
    enum Kind { Person, Group, System, Advertisement }; // a service desk counts as a person

    bool operator==(const ConversationLook &) const = default;

    Kind kind = Person;
    QString peerPhoto = {};
    bool photosFromRows = false; // `chatStyle` 2: each received row has its sender's photo
    bool isAgent = false;        // own rows show the photo that the reader has as a service agent
    bool tradeChat = false;      // trade cards have no name line
};
