/*
 * Holds the settings in memory, so that the getters answer without touching the database. Each
 * setter goes through store, which changes one field and then writes the whole object.
 */
#pragma once

// The app's settings as the local database keeps them: every change is stored at once.
class SystemConfiguration
{
public:
    // The database can hold any other number, too.
    enum PictureMode : int { LoadPictures = 0, NoPictures = 1, PicturesOnWifiOnly = 2 };

    static SystemConfiguration &sharedInstance();
    // Reading happens during construction, so the database must be ready before the first call of
    // sharedInstance. A separately made instance starts from the stored values, but does not
    // follow later changes of the shared one.
    SystemConfiguration() { readConfigurationFromDB(); }

    void readConfigurationFromDB();
    bool writeConfigurationToDB() const;

    bool showPushNoti() const { return m_showPushNoti; }
    PictureMode downloadPicWifiOnly() const { return m_downloadPicWifiOnly; }
    bool downloadStoryWifiOnly() const { return m_downloadStoryWifiOnly; }
    bool uploadPicWifiOnly() const { return m_uploadPicWifiOnly; }
    bool uploadStoryWifiOnly() const { return m_uploadStoryWifiOnly; }
    bool playStoryBackMode() const { return m_playStoryBackMode; }

    void setShowPushNoti(bool value) { store(m_showPushNoti, value); }
    void setDownloadPicWifiOnly(PictureMode mode) { store(m_downloadPicWifiOnly, mode); }
    void setDownloadStoryWifiOnly(bool value) { store(m_downloadStoryWifiOnly, value); }
    void setUploadPicWifiOnly(bool value) { store(m_uploadPicWifiOnly, value); }
    void setUploadStoryWifiOnly(bool value) { store(m_uploadStoryWifiOnly, value); }
    void setPlayStoryBackMode(bool value) { store(m_playStoryBackMode, value); }

private:
    // The field must change first, because the write takes its values from this object. The result
    // of the write is dropped: after a failure the new value still holds in memory, until the next
    // read or start.
    template <class Value>
    void store(Value &field, Value value)
    {
        field = value;
        writeConfigurationToDB();
    }

    bool m_showPushNoti = false;
    PictureMode m_downloadPicWifiOnly = LoadPictures;
    bool m_downloadStoryWifiOnly = false;
    bool m_uploadPicWifiOnly = false;
    bool m_uploadStoryWifiOnly = false;
    bool m_playStoryBackMode = false;
};
