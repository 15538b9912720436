using QuillmoorGames.Velk.Game.Navigation;

namespace QuillmoorGames.Velk.Benchmarks;

/// <summary>The collection, scrolled down and up again by the wheel, with one of each card and then with thousands.</summary>
static class CollectionFrames
{
    const int Kinds = 48;
    const int Many = 2000;
    const int Sweeps = 6;
    const int NotchesInASweep = 20;
    const int FramesBetweenNotches = 5;

    static readonly Vector2 OverTheCards = new(270, 400);

    public static void Run(Report report)
    {
        using var drawn = new DrawnGame();
        var few = Scroll(drawn, Kinds);
        var many = Scroll(drawn, Many);
        report.Frames($"a scrolling collection of {Kinds}", few);
        report.Frames($"a scrolling collection of {Many:N0}", many);
        report.AtMost(
            $"a scrolling frame with {Many:N0} cards against {Kinds}",
            many.Whole.Median / few.Whole.Median,
            1.2,
            "times"
        );
    }

    static FrameLog Scroll(DrawnGame drawn, int cards)
    {
        var game = drawn.Game;
        Own(game, cards);
        game.Open(Routes.CardCollection);
        drawn.Watch(() => game.Advance(1));
        var frames = drawn.Watch(() =>
        {
            for (var notch = 0; notch < Sweeps * NotchesInASweep; notch++)
            {
                game.Wheel(OverTheCards, notch / NotchesInASweep % 2 == 0 ? -1 : 1);
                game.Step(FramesBetweenNotches);
            }
        });
        game.Open(Routes.Frontend);
        return frames;
    }

    static void Own(TestGame game, int cards) =>
        game.ChangePlayer(player =>
        {
            var owned = player.Profile.Cards;
            var kinds = Enumerable.Range(1, Kinds).Select(number => $"Card_{number:00000}").ToList();
            foreach (var kind in kinds.Except([.. owned.Values.Select(card => card.CardId)]))
                owned[kind] = new(kind);
            while (owned.Count < cards)
                owned[$"copy{owned.Count}"] = new(kinds[owned.Count % Kinds]);
        });
}
