import QtQuick
import News.Kit

// A sign in the small line below a news title.
Icon {
    height: 14
    size: 13
    visible: glyph !== ""
    color: Colors.quietText
}
