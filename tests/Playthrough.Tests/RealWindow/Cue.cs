/*
 * Records, in a game without a window, where to press and what the screen looks like then, so that
 * a real window can be compared with it before the press.
 */
namespace QuillmoorGames.Velk.Playthrough.Tests.RealWindow;

/// <summary>A place to press, and how an area of the screen looks when it is time to, as rehearsed without a window.</summary>
sealed record Cue(string Name, Vector2 Point, Picture Picture, Rect Area)
{
    static readonly Vector2 Surroundings = new(80, 40);

    public static Cue Rehearse(TestGame game, string name, Target target, Rect? area = null)
    {
        // The target is found first, since that moves the pointer onto it. The pointer then goes
        // to its resting place, or the picture would show the hovered look.
        game.Advance(1.5);
        var point = Find(game, target);
        game.Hover(Mouse.RestingPlace);
        game.Advance(0.5);
        return new(name, point, Picture.Of(game, name), area ?? new(point - Surroundings / 2, Surroundings));
    }

    public static Cue Click(TestGame game, string name, Target target, Rect? area = null)
    {
        var cue = Rehearse(game, name, target, area);
        game.Click(target);
        return cue;
    }

    public static Cue NewPlayer(TestGame game)
    {
        game.Until(() => game.CanClick("New player"), seconds: 60);
        var cue = Rehearse(game, "new-player", "New player");
        game.ReachHub();
        return cue;
    }

    public static Vector2 Find(TestGame game, Target target)
    {
        game.Hover(target);
        return game.PointerPosition;
    }

    public bool IsIn(Picture screen) => screen.Resembles(Picture, Area);
}
