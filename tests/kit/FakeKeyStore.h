#pragma once

#include <functional>
#include <kit/storage/KeyStore.h>
#include <utility>

// A desktop's key store that speaks when the test says so.
struct FakeKeyStore
{
    enum Mood {
        Open,
        Silent,   // its question for the password stands open
        Refuses,  // the password was wrong
        WavedAway // the question was closed: the real one then says that it has no such entry
    };

    KeyStore store()
    {
        return {[this](const KeyStore::Answer &answer) {
                    ask([=, this] {
                        answer(mood == Open ? kept : QByteArray(),
                               mood == WavedAway || (mood == Open && kept.isEmpty()));
                    });
                },
                [this](const QByteArray &key, const std::function<void(bool)> &done) {
                    ask([=, this] {
                        if (mood != Refuses) kept = key;
                        done(mood != Refuses);
                    });
                }};
    }

    // Answers the question that stands open.
    void speak(Mood with)
    {
        mood = with;
        if (const auto answer = std::exchange(question, {})) answer();
    }

    Mood mood = Open;
    QByteArray kept;
    std::function<void()> question;

    void ask(const std::function<void()> &answer) { mood == Silent ? void(question = answer) : answer(); }
};
