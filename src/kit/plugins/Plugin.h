#pragma once

#include <QString>

// The web engine and the media library take long to load, and the first list needs neither. So nothing links
// them but one small library each, built from a folder beside this file. It has one object, behind an
// interface: WebEngine, MediaLibrary.
namespace Plugin {

// Loads it on another thread, so that its first use need not wait.
void preload(const QString &name);

// Loads it and makes its object. It is built with the program, which cannot go on without it.
void *make(const QString &name);

// Keeps out of the log what a library says to nobody, in no logging category.
void mute(const QString &pattern);

} // namespace Plugin

// In one source file of a plugin: the class of its object.
#define NEWS_PLUGIN(Interface, Class)                                                                        \
    extern "C" Q_DECL_EXPORT void *makePlugin() { return static_cast<Interface *>(new Class); }
