namespace QuillmoorGames.Velk.Playthrough.Tests;

/// <summary>Works the developers' plain panels by pointer.</summary>
static class Panels
{
    extension(TestGame game)
    {
        /// <summary>Opens the cheat menu with one group in it, unfolded.</summary>
        public void OpenPanel(string group)
        {
            game.PressKey(Key.F12);
            game.UntilShown("Close");
            game.Fill(game.Application.Scenes.Persistent.FindAll<InputField>()[0], group);
            game.Click(Beside(group, "+"));
            game.Step(2);
        }

        /// <summary>Moves a stepper on by so many places.</summary>
        public void StepOn(string name, int places = 1)
        {
            for (var i = 0; i < places; i++)
                game.Click(Beside(name, ">"));
            game.Step(2);
        }

        public void UntilSays(string part) =>
            game.Until(
                () => Sight.VisibleTexts().Any(text => text.Contains(part, StringComparison.Ordinal)),
                what: part
            );
    }

    /// <summary>The text field that shares a row with a button.</summary>
    public static InputField FieldBeside(string button) =>
        Application
            .Current.Scenes.Persistent.FindAll<Label>()
            .Single(caption => caption.Text == button)
            .GetComponentInParent<Button>()!
            .Transform.Parent!.GetComponentInChildren<InputField>()!;

    /// <summary>The caption of a button that shares a row with a label.</summary>
    public static Label Beside(string label, string button) =>
        Application
            .Current.Scenes.Persistent.FindAll<Label>()
            .Where(name => name.Text == label)
            .SelectMany(name => name.Transform.Parent!.GetComponentsInChildren<Label>())
            .First(caption => caption.Text == button);
}
