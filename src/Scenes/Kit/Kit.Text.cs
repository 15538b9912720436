namespace QuillmoorGames.Velk.Scenes;

public static partial class Kit
{
    /// <summary>The one big word of a screen, such as a result. One line, centred.</summary>
    public static Label Display(Words words = default) => Figure(words, TypeSize.Display).Tint(Palette.BrassLight);

    /// <summary>One line, centred.</summary>
    public static Label Title(Words words = default) => Figure(words, TypeSize.Title);

    /// <summary>One line, from the left.</summary>
    public static Label Heading(Words words = default) => Figure(words).AlignText(TextAlignment.Left);

    /// <summary>A number or a short caption in the titles' face. One line, centred, shrinking to fit.</summary>
    public static Label Figure(Words words = default, float size = TypeSize.Heading) =>
        Figure(words, size, new Label());

    /// <summary>The same in the letters of the game's name, for a word that crowns a screen.</summary>
    public static Label CutFrom(Metal metal, Words words, float size) =>
        Figure(words, size, new CutWord(metal)).Tint(metal.Light);

    /// <summary>Running text from the left, which wraps.</summary>
    public static Label Body(Words words = default) =>
        Write(
            words,
            new Label
            {
                FontSize = TypeSize.Body,
                Alignment = TextAlignment.Left,
                LineSpacing = 0.08f,
            }
        );

    /// <summary>Running text, centred.</summary>
    public static Label Paragraph(Words words = default) => Body(words).Centred();

    /// <summary>Small, quiet text from the left, which wraps.</summary>
    public static Label Caption(Words words = default) => Body(words).FontSized(TypeSize.Caption).Tint(Palette.Muted);

    /// <summary>A heading between two brass rules.</summary>
    public static SceneObject SectionTitle(Words words) => SectionTitle(Figure(words).Tint(Palette.BrassLight));

    public static SceneObject SectionTitle(ISceneNode label) =>
        Row(Rule(Shapes.FadeLeft).Grow(), label, Rule(Shapes.FadeRight).Grow()).Named(nameof(SectionTitle));

    /// <summary>The component through which a view model gives the label entries of the string table.</summary>
    public static LocaliseText Localised(this Label label) => label.GetOrAdd<LocaliseText>();

    public static Label Centred(this Label label) => label.AlignText(TextAlignment.Centre);

    public static Label AlignText(this Label label, TextAlignment alignment) =>
        label.Also(self => self.Alignment = alignment);

    public static Label FontSized(this Label label, float size) => label.Also(self => self.FontSize = size);

    public static Label Bold(this Label label) => label.Also(self => self.Font = Font.Bold);

    public static Label Italic(this Label label) => label.Also(self => self.Font = Font.Italic);

    /// <summary>Keeps it readable over art.</summary>
    public static Label Outlined(this Label label) => label.Also(self => self.Style = Lettering.Outlined);

    /// <summary>Shows tags as they are typed: for names and other text that players write.</summary>
    public static Label Plain(this Label label) => label.Also(self => self.RichText = false);

    /// <summary>Shrinks text that does not fit its rect, and then cuts it short.</summary>
    public static Label Shrinking(this Label label, float smallest = TypeSize.Caption) =>
        label.Also(self =>
            (self.MinFontSize, self.Overflow) = (MathF.Min(smallest, self.FontSize), TextOverflow.Ellipsis)
        );

    public static Label OneLine(this Label label) => label.Shrinking().Also(self => self.Wrap = false);

    /// <summary>Lets a title run over several lines.</summary>
    public static Label Wrapping(this Label label) => label.Also(self => self.Wrap = true);

    static Label Figure(Words words, float size, Label label)
    {
        (label.Font, label.FontSize, label.Style) = (Font.Condensed, size, Lettering.Shadowed);
        return Write(words, label).Centred().OneLine();
    }

    static Label Write(Words words, Label label) => words.WriteOn(Part(label).Tint(Palette.Text));
}
