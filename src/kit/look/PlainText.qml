import QtQuick
import News.Kit

// Words as they stand, in the app's font. A bare Text would obey markup in a stranger's name, and fetch its
// pictures.
Text {
    textFormat: Text.PlainText
    color: Colors.text
}
