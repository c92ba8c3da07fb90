import QtQuick

// The white ground of a group of fields, as high as they are.
Rectangle {
    default property alias content: column.data

    x: 12
    width: 296
    height: column.height
    radius: 8
    color: "white"
    border { width: 0.5; color: "#e3e6ea" }

    Column {
        id: column

        width: parent.width
    }
}
