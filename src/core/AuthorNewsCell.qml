import News.Core

// A row in the list of one author's items: says how many people have seen it.
NewsCell {
    ending: record.viewCount + "人看过"
}
