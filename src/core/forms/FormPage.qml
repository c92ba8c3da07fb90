import QtQuick
import News.Core

// A form whose fields, hints and buttons stand below each other.
FormFrame {
    default property alias parts: column.data

    Column {
        id: column

        x: 20
        y: 18
        width: parent.width - 2 * x
        spacing: 14
    }
}
