using System.Text;

namespace Games.Quillmoor.Engine.UI;

public partial class InputField : IKeyboardHandler
{
    bool IKeyboardHandler.WantsKeyboard => IsFocused;

    Range Selection => Math.Min(caret, anchor)..Math.Max(caret, anchor);

    bool IsAllSelected => (anchor, caret) == (0, Text.Length);

    int Before => caret - (caret > 1 && char.IsLowSurrogate(Text[caret - 1]) ? 2 : 1);

    int After => caret + (caret < Text.Length && char.IsHighSurrogate(Text[caret]) ? 2 : 1);

    void IKeyboardHandler.OnText(string text) => ReplaceSelection(text);

    bool IKeyboardHandler.OnKey(Key key, KeyModifiers modifiers)
    {
        // Focus that the player never asked for must not cost them a press of Escape.
        var isUntouched = FocusOnShow && IsAllSelected;
        WasCancelled = key == Key.Escape && !isUntouched;
        Edit(key, modifiers);
        return key != Key.Escape || !isUntouched;
    }

    void Edit(Key key, KeyModifiers modifiers)
    {
        var shift = modifiers.HasFlag(KeyModifiers.Shift);
        switch (key)
        {
            case Key.Left or Key.Right or Key.Home or Key.End:
                MoveCaret(
                    key switch
                    {
                        Key.Left => Before,
                        Key.Right => After,
                        Key.Home => 0,
                        _ => Text.Length,
                    },
                    shift
                );
                break;
            case Key.Backspace or Key.Delete:
                if (caret == anchor)
                    MoveCaret(key == Key.Backspace ? Before : After, extendSelection: true);
                ReplaceSelection("");
                break;
            case Key.Enter when MultiLine:
                ReplaceSelection("\n");
                break;
            case Key.Enter:
                Leave();
                submitted.OnNext(Text);
                break;
            case Key.Escape or Key.Tab:
                Leave();
                break;
            case var _ when modifiers.HasFlag(KeyModifiers.Control):
                RunShortcut(key);
                break;
        }
    }

    void RunShortcut(Key key)
    {
        var platform = Application.Current.Platform;
        if (key == Key.A)
            SelectAll();
        if (key is Key.C or Key.X && caret != anchor && ContentType != InputContentType.Password)
            platform.Clipboard = Text[Selection];
        if (key is Key.X or Key.V)
            ReplaceSelection(key == Key.V ? platform.Clipboard : "");
    }

    void ReplaceSelection(string typed)
    {
        var (head, tail) = (new StringBuilder(Text[..Selection.Start]), Text[Selection.End..]);
        foreach (var character in typed.EnumerateRunes())
            if (
                Accepts(character, head)
                && (CharacterLimit <= 0 || head.Length + tail.Length + character.Utf16SequenceLength <= CharacterLimit)
            )
                head.Append(character.ToString());

        Text = head + tail;
        MoveCaret(head.Length, extendSelection: false);
    }

    bool Accepts(Rune character, StringBuilder head)
    {
        if (Rune.IsControl(character))
            return MultiLine && character.Value == '\n';

        var isDigitOrSign = character.Value is >= '0' and <= '9' || (character.Value == '-' && head.Length == 0);
        return ContentType switch
        {
            InputContentType.IntegerNumber => isDigitOrSign,
            InputContentType.DecimalNumber => isDigitOrSign || (character.Value == '.' && !Text.Contains('.')),
            InputContentType.Alphanumeric => character.IsAscii && Rune.IsLetterOrDigit(character),
            InputContentType.EmailAddress => !Rune.IsWhiteSpace(character),
            _ => true,
        };
    }
}
