/*
 * Plays at random to shake out faults, and can find its way back to the hub from wherever that
 * led. Act picks one input by weight, lets a few frames pass and notes the route; ReturnToHub
 * repeats a fixed list of ways out until the hub is usable, and fails the test if it never is. Act
 * draws its choices from one seeded generator, so the order of draws is part of what a seed means.
 * Other tests use ReturnToHub alone, which draws nothing from it.
 */
using QuillmoorGames.Velk.Game.Navigation;

namespace QuillmoorGames.Velk.Playthrough.Tests.Robustness;

/// <summary>Clicks, drags, types and resizes at random, with a liking for things that can be clicked.</summary>
sealed class Monkey(TestGame game, int seed)
{
    /// <summary>
    /// An entry that stands twice is twice as likely. The first must stay a size at which the game
    /// can be used, since ReturnToHub goes back to it.
    /// </summary>
    static readonly Vector2Int[] Sizes =
    [
        new(540, 960),
        new(540, 960),
        new(360, 800),
        new(1280, 720),
        new(800, 800),
        new(200, 200),
    ];
    public static readonly Key[] Keys =
    [
        Key.Escape,
        Key.Escape,
        Key.Enter,
        Key.Tab,
        Key.Space,
        Key.Backspace,
        Key.Left,
        Key.Down,
    ];
    static readonly string[] Texts = ["a", "Velk", " ", "<b>{0}</b>", "../x'\"", "Ünï 字", new('w', 80)];
    /// <summary>
    /// In order of preference: the first that can be clicked is pressed.
    /// </summary>
    static readonly string[] WaysOut = ["New player", "Skip", "Continue", "OK", "Close location", "Close", "City"];

    readonly Random random = new(seed);

    /// <summary>Every change of route so far.</summary>
    public List<string> Trail { get; } = [];

    /// <summary>
    /// Each read draws a new point, so two reads give two places.
    /// </summary>
    Vector2 Anywhere => new Vector2(random.NextSingle(), random.NextSingle()) * Screen.Size;

    public void Act()
    {
        // The arms are tried in order, so each bound takes what the ones before it left: 50 in 100
        // for a click on something, 10 for a click anywhere, 15 for a drag. Rolls of 88 to 90 type
        // only while text is being entered and otherwise fall through to waiting.
        Action act = random.Next(100) switch
        {
            < 50 => () => game.Click(Something()),
            < 60 => () => game.Click(Anywhere),
            < 75 => () => game.Drag(Something(), random.Next(2) == 0 ? Anywhere : Something()),
            < 78 => () => game.Hold(Something(), seconds: 1.5),
            < 82 => () => game.Wheel(Anywhere, random.Next(-6, 7)),
            < 86 => () => game.PressKey(OneOf(Keys)),
            < 88 => () => game.Platform.Size = OneOf(Sizes),
            < 91 when game.Platform.TextEntry => () => game.Type(OneOf(Texts)),
            _ => () => game.Advance(1),
        };
        act();
        // Waits 0 to 7 frames, so that the next input can also land in the middle of a transition.
        game.Step(random.Next(8));
        NoteRoute();
        if (game.Application.ExitRequest == ExitRequest.Quit)
            game.Restart();
    }

    /// <summary>Finds the way back as a lost player would: by the obvious button, by giving up a match, or by Escape.</summary>
    public void ReturnToHub()
    {
        // Act may have left a window too small to hit anything in.
        game.Platform.Size = Sizes[0];
        for (var attempt = 0; attempt < 120; attempt++)
        {
            game.Advance(1);
            NoteRoute();
            if (game.Application.ExitRequest == ExitRequest.Quit)
                game.Restart();
            else if (game.Route == Routes.Frontend && game.CanClick("Tasks"))
                return;
            else if (Array.Find(WaysOut, text => game.CanClick(text)) is { } way)
                Press(way);
            // At the start, the back key would call off the sign-in that has just begun.
            else if (game.Route is not ("" or Routes.Init) && (game.Route != Routes.Match || !TryRetreat()))
                game.PressKey(Key.Escape);
        }

        Assert.Fail($"Seed {seed} could not get back from {game.Route}; see {game.Screenshot($"lost-{seed}")}");
    }

    void NoteRoute()
    {
        // Only changes are noted. On an empty trail the last entry is null, so the first route is
        // added.
        if (game.Route != Trail.LastOrDefault())
            Trail.Add(game.Route);
    }

    bool TryRetreat()
    {
        // While scenes change there is nothing to press; true keeps the caller from sending
        // Escape.
        if (game.Get<ISceneNavigator>().IsBusy)
            return true;

        var match = game.Match;
        // Stops at the first press that lands, so one call makes one step. The confirmation comes
        // before the resign button because an earlier call may already have opened it.
        return Press(match.Loader.confirmSurrenderDialog!.confirmButton)
            || Press(match.Screen.phaseControls!.resignButton)
            || Press("End turn")
            // Whoever has just doubled the stake in a lesson has to go on with it.
            || new Pupil(game).Follow();
    }

    bool Press(Target target)
    {
        // No point means that the target cannot be hit now, and the caller moves on to its next
        // choice.
        var point = game.PointOn(target);
        if (point is not null)
            game.Click(point.Value);
        return point is not null;
    }

    Vector2 Something()
    {
        var candidates = Sight
            .ActiveObjects()
            .Where(node =>
                node.Components.Any(part =>
                    part is IPointerClickHandler or IPointerDownHandler or IDragHandler or IDropHandler
                )
            )
            .ToArray();
        // Shuffled before the sort, which is stable, so things with a price come first half of the
        // time but stay in random order among themselves.
        random.Shuffle(candidates);

        // There is little to buy, and much else to click.
        if (random.Next(2) == 0)
            candidates = [.. candidates.OrderByDescending(HasPrice)];
        // Points are worked out one by one until the first hit, for 30 candidates at most; failing
        // that, any place will do.
        return candidates.Take(30).Select(node => game.PointOn(node)).FirstOrDefault(point => point is not null)
            ?? Anywhere;
    }

    /// <summary>
    /// Any digit in a label counts as a price, but only on something that carries a FinalPress.
    /// </summary>
    static bool HasPrice(SceneObject node) =>
        node.GetComponent<FinalPress>() is not null
        && node.Transform.GetComponentsInChildren<Label>().Any(label => label.Text.Any(char.IsAsciiDigit));

    T OneOf<T>(T[] choices) => choices[random.Next(choices.Length)];
}
