/*
 * Runs the Showcase scene end to end, once through pointer input and once to measure allocations.
 * The constructor loads the scene through Compose and steps two frames before either test acts on
 * it.
 */
using SkiaSharp;

namespace Games.Quillmoor.Engine.Tests.Rendering;

public sealed class ShowcaseTests : IDisposable
{
    readonly TestEngine engine = new();
    readonly Showcase showcase = new();

    public ShowcaseTests()
    {
        engine.Application.Scenes.Load(new SceneTemplate("Showcase", showcase.Compose));
        engine.Step(2);
    }

    public void Dispose() => engine.Dispose();

    [Fact]
    public void AListScrollsAndACardDroppedOnASlotSettlesInABurst()
    {
        // Both points lie inside the list, which covers y from 660 to 940.
        engine.Drag(new Vector2(270, 700), new Vector2(270, 820));
        engine.Drag(showcase.Card, showcase.Slot);
        engine.Advance(0.2);
        engine.Screenshot("showcase");

        Assert.True(showcase.List.VerticalNormalisedPosition < 0.9f);
        Assert.True(showcase.Slot.GetComponent<ParticleSystem>()!.ParticleCount > 0);
        // Together with the 0.2 s before the screenshot this makes 0.7 s, longer than the 0.6 s
        // slide onto the slot.
        engine.Advance(0.5);
        Assert.Equal(showcase.Slot.Transform.Position, showcase.Card.Transform.Position);
    }

    [Fact]
    public void AFrameInWhichNothingChangesAllocatesNothing()
    {
        showcase.Camera.GetComponent<BlurSource>()!.MaxUpdateRate = 0;
        using var surface = SKSurface.Create(new SKImageInfo(Screen.Width, Screen.Height));
        // Two frames run first so that one-time allocations are not counted in the measured one.
        Frame();
        Frame();

        var before = GC.GetAllocatedBytesForCurrentThread();
        Frame();
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);

        void Frame()
        {
            engine.Application.Tick(TestEngine.FrameTime);
            RenderSystem.Current.DrawScreen(surface, SKRectI.Create(Screen.Width, Screen.Height));
        }
    }
}
