import QtQuick

// A column has news that nobody has seen.
Rectangle {
    property bool pointed

    width: 10
    height: 10
    radius: 5
    color: "#ff3b30"
    border { color: "white"; width: 1 }
    visible: pointed
    objectName: "column point"
}
