import QtQuick
import News.Account

// An account screen whose fields, hints and buttons stand below each other.
AccountFrame {
    default property alias parts: column.data

    Column {
        id: column

        x: 20
        y: 18
        width: parent.width - 2 * x
        spacing: 14
    }
}
