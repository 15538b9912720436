/*
 * Checks that a ComponentPool takes an instance back only when its last reference is disposed, and
 * that it hands out returned or stocked instances before making new ones.
 */
using QuillmoorGames.Velk.Game.Match;

namespace QuillmoorGames.Velk.Game.Tests.Match.Board;

public class ComponentPoolTests
{
    [Fact]
    public void AnInstanceReturnsOnceWhenItsLastReferenceGoes()
    {
        using var engine = new TestEngine();
        var pooled = 0;
        using var pool = new ComponentPool<Transform>(
            engine.Add(new SceneObject("Pool")).Transform,
            Template.From(() => new SceneObject("Card").Transform)
        )
        {
            OnInstancePooled = _ => pooled++,
        };
        var owner = pool.GetInstance(out var card);
        var borrower = pool.NewReference(card);

        // The second Dispose must not count against the borrower, whose reference still keeps the
        // card active.
        owner.Dispose();
        owner.Dispose();
        Assert.True(card.SceneObject.ActiveSelf);

        borrower.Dispose();
        // By now the card is back in the pool, so returning it by hand must not raise the count to
        // 2.
        pool.PoolInstance(card);
        Assert.Equal(1, pooled);

        pool.GetInstance(out var again);
        pool.GetInstance(out var another);
        Assert.Same(card, again);
        Assert.NotSame(card, another);
    }

    [Fact]
    public void StockIsMadeOneAFrameAndTakenBeforeAnythingNew()
    {
        using var engine = new TestEngine();
        var made = 0;
        using var pool = new ComponentPool<Transform>(
            engine.Add(new SceneObject("Pool")).Transform,
            Template.From(() => new SceneObject($"Card {++made}").Transform)
        );

        var stocking = pool.Stock(3);
        // The first instance is made within the call, before any frame has passed; the steps that
        // follow make the other two.
        Assert.Equal(1, made);
        engine.Step(3);
        Assert.True(stocking.IsCompleted);

        for (var card = 0; card < 3; card++)
            pool.GetInstance(out _);
        // Still three, so all three requests were served from stock.
        Assert.Equal(3, made);
    }
}
