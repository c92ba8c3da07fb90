import News.Square

OutcomeToast { glyph: "check" }
