namespace Games.Quillmoor.Engine.Text;

/// <summary>A change to how one character is drawn, which leaves the layout as it is.</summary>
readonly record struct CharacterEffect(float Alpha, float Scale, Vector2 Offset)
{
    public static CharacterEffect None => new(1, 1, Vector2.Zero);
}

// Indices count the characters that are shown: tags take none, and a sprite takes one.
public sealed partial class TextLayout
{
    readonly List<TextCharacter> characters = [];
    readonly Dictionary<int, CharacterEffect> effects = [];

    /// <summary>The point on the baseline after the last character.</summary>
    Vector2 end;

    public int CharacterCount => Shape().Characters.Length;

    public IReadOnlyList<TextCharacter> Characters
    {
        get
        {
            var placed = Place().Characters;
            foreach (ref var character in placed[characters.Count..])
                characters.Add(
                    new TextCharacter(
                        character.Value,
                        character.Quad,
                        !character.IsSpace && !character.IsCut,
                        character.Line
                    )
                );
            return characters;
        }
    }

    /// <summary>Fades, scales and shifts one character, until the text changes.</summary>
    public void SetCharacter(int index, float alpha, float scale = 1, Vector2 offset = default)
    {
        var effect = new CharacterEffect(alpha, scale, offset);
        if (EffectOn(index) == effect)
            return;

        effects[index] = effect;
        Redo(Work.Painting);
    }

    public float GetCharacterAlpha(int index) => EffectOn(index).Alpha;

    /// <summary>Undoes every <see cref="SetCharacter"/>.</summary>
    public void ResetCharacters()
    {
        effects.Clear();
        Redo(Work.Painting);
    }

    /// <summary>The id of the link under a local point, if there is one.</summary>
    public string? LinkAt(Vector2 point)
    {
        foreach (ref var character in Place().Characters)
        {
            if (character is { IsCut: false, Style.Link: { } link } && character.Quad.Contains(point))
                return link;
        }
        return null;
    }

    /// <summary>The line, of no width, where a caret stands before a character or after the last.</summary>
    public Rect CaretAt(int index)
    {
        var placed = Place().Characters;
        index = Math.Max(index, 0);
        var (origin, size) = index < placed.Length ? (placed[index].Origin, placed[index].Size) : (end, lines[^1].Size);
        return new Rect(origin.X, origin.Y - Font.Descent * size, 0, (Font.Ascent + Font.Descent) * size);
    }

    /// <summary>The caret position nearest to a local point.</summary>
    public int IndexAt(Vector2 point)
    {
        var placed = Place().Characters;
        var row = 0;
        while (row < lines.Count - 1 && point.Y < CaretAt(lines[row].Start).Y)
            row++;

        var last = row < lines.Count - 1 ? lines[row].End - 1 : lines[row].End;
        var index = lines[row].Start;
        while (index < last && point.X > placed[index].Origin.X + placed[index].Quad.Width / 2)
            index++;
        return index;
    }

    CharacterEffect EffectOn(int index)
    {
        Shape();
        return effects.GetValueOrDefault(index, CharacterEffect.None);
    }
}
