using QuillmoorGames.Velk.Game.Navigation;

namespace QuillmoorGames.Velk.Benchmarks;

/// <summary>The collection, scrolled down and up again without a pause, with one of each card and then with thousands.</summary>
static class CollectionFrames
{
    const int Kinds = 48;
    const int Many = 2000;
    const int Rounds = 3;
    const int Sweeps = 6;
    const int FramesInASweep = 100;
    const float NotchesInAFrame = 0.15f;
    const double SmoothShare = 99.5;

    static readonly Vector2 OverTheCards = new(270, 400);

    public static void Run(Report report)
    {
        using var drawn = new DrawnGame();
        var (few, many) = (new FrameLog(), new FrameLog());

        // Turn and turn about, so that a machine which speeds up or slows down weighs on both alike.
        for (var round = 0; round < Rounds; round++)
        {
            Scroll(drawn, Kinds, few);
            Scroll(drawn, Many, many);
        }
        report.Frames($"a scrolling collection of {Kinds}", few, SmoothShare);
        report.Frames($"a scrolling collection of {Many:N0}", many, SmoothShare);
        report.AtMost(
            $"a scrolling frame with {Many:N0} cards against {Kinds}",
            many.Whole.Median / few.Whole.Median,
            1.2,
            "times"
        );
    }

    static void Scroll(DrawnGame drawn, int cards, FrameLog frames)
    {
        var game = drawn.Game;
        Own(game, cards);
        game.Open(Routes.CardCollection);
        drawn.Watch(() => game.Advance(1));
        game.Hover(OverTheCards);
        drawn.Watch(() => Sweep(game), frames);
        game.Open(Routes.Frontend);
    }

    /// <summary>The list moves in every frame, and stops short of its end, because a frame at rest costs next to nothing.</summary>
    static void Sweep(TestGame game)
    {
        for (var frame = 0; frame < Sweeps * FramesInASweep; frame++)
        {
            var notches = frame / FramesInASweep % 2 == 0 ? -NotchesInAFrame : NotchesInAFrame;
            game.Platform.Enqueue(
                new InputEvent(InputEventKind.Wheel) { Position = OverTheCards, Wheel = new(0, notches) }
            );
            game.Step();
        }
    }

    static void Own(TestGame game, int cards) =>
        game.ChangePlayer(player =>
        {
            var owned = player.Profile.Cards;
            foreach (var copy in owned.Keys.Where(id => id.StartsWith("copy", StringComparison.Ordinal)).ToList())
                owned.Remove(copy);
            var kinds = Enumerable.Range(1, Kinds).Select(number => $"Card_{number:00000}").ToList();
            foreach (var kind in kinds.Except([.. owned.Values.Select(card => card.CardId)]))
                owned[kind] = new(kind);
            while (owned.Count < cards)
                owned[$"copy{owned.Count}"] = new(kinds[owned.Count % Kinds]);
        });
}
