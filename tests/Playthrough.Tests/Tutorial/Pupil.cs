/*
 * Plays the tutorial by reading the screen and making the one move it asks for. FollowUntil
 * repeats this until a condition given by the test holds, while Follow makes a single move at
 * most. Both get the move from NextMove, which looks at the screen afresh on each call and keeps
 * no progress of its own.
 */
using QuillmoorGames.Velk.Game.Ftue;
using QuillmoorGames.Velk.Game.UI.Screens;

namespace QuillmoorGames.Velk.Playthrough.Tests;

/// <summary>A new player, who knows nothing and does only what the screen points at.</summary>
sealed class Pupil(TestGame game)
{
    const double ReadingSeconds = 1.2;
    const double PatienceSeconds = 40;
    const int MostMoves = 60;

    static readonly string[] MainActions = ["End turn", "Continue"];

    /// <summary>Runs before each move, while the screen is asking for it.</summary>
    public Action? BeforeMove { get; set; }

    static Vector2 Anywhere => Screen.Size * new Vector2(0.5f, 0.55f);

    public static T? Shown<T>(Func<T, bool>? where = null)
        where T : Component => Application.Current.Scenes.FindAll<T>().Find(view => where?.Invoke(view) ?? true);

    /// <summary>
    /// The condition and the move are checked again after the reading pause, since the screen may
    /// have changed meanwhile. BeforeMove may change it too, so the move is looked up once more
    /// after it. Passes without a move count towards the limit: 60 are allowed, and the next one
    /// fails.
    /// </summary>
    public void FollowUntil(Func<bool> done)
    {
        for (var moves = 0; ; moves++)
        {
            game.Until(() => done() || NextMove() is not null, PatienceSeconds, "the screen to point at something");
            if (done())
                return;

            Assert.True(moves < MostMoves, "The tutorial goes round in circles.");
            game.Advance(ReadingSeconds);
            if (done() || NextMove() is null)
                continue;

            BeforeMove?.Invoke();
            NextMove()?.Invoke();
            game.Advance(0.4);
        }
    }

    /// <summary>Does what the screen points at now, if it does.</summary>
    public bool Follow()
    {
        var move = NextMove();
        move?.Invoke();
        return move is not null;
    }

    /// <summary>
    /// The first match wins, so open settings are closed before anything beneath them is tried, and
    /// the main buttons come last. Null means that nothing is asked for yet.
    /// </summary>
    Action? NextMove()
    {
        if (Shown<SettingsScreenViewModel>(settings => game.CanClick(settings.closeButton!)) is { } settings)
            return () => game.Click(settings.closeButton!);
        if (game.Shows("Click to continue"))
            return () => game.Click(Anywhere);
        if (game.CanClick("Close location"))
            return () => game.Click("Close location");
        if (Shown<DragPromptController>() is { Gesture: { } gesture } hand)
            return () => game.Drag(hand.PathOf(gesture).Start, hand.PathOf(gesture).End);
        if (Shown<TapPromptController>() is { } finger)
            return () => game.Click(finger.pointer.Position.XY);
        if (Shown<FullscreenControlViewModel>(card => game.CanClick(card.closeButton!)) is { } card)
            return () => game.Click(card.closeButton!);
        return Array.Find(MainActions, name => game.CanClick(name)) is { } action ? () => game.Click(action) : null;
    }
}
