import QtQuick

// The white ground of a group of fields, as high as they are.
Rectangle {
    default property alias content: column.data

    width: 280
    height: column.height
    radius: 8
    color: "white"

    Column {
        id: column

        width: parent.width
    }
}
