import QtQuick
import News.Kit

// Words as they stand, in the app's font, and of any length. A bare Text would obey markup in a stranger's name,
// and fetch its pictures.
FittedText {
    id: label

    property alias text: label.words

    color: Colors.text
}
