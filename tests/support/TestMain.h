#pragma once

#include <QObject>
#include <QTest>
#include <functional>
#include <memory>

// The base of every test class: a warning about a QML file fails the test function that causes it.
class NewsTest : public QObject
{
    Q_OBJECT
    // What else each of them begins with.
    virtual void beforeEach() {}
private Q_SLOTS:
    virtual void init() final;
};

// Runs a test class in an empty home folder, without a display, a key store or anything that leaves the
// machine.
int runTest(int argc, char **argv, const std::function<std::unique_ptr<NewsTest>()> &make);

#define NEWS_TEST(Class)                                                                                     \
    int main(int argc, char **argv)                                                                          \
    {                                                                                                        \
        return runTest(argc, argv, [] { return std::make_unique<Class>(); });                                \
    }
