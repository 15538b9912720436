/*
 * Turns an amount into a burst of icons that spread out, pause and fly to a target, each reporting
 * its share of the amount as it lands. StartSpawningOfObjects works out the number of icons, makes
 * sure the pools exist, and starts one Flight per icon. When a flight completes, its icon returns
 * to the pool, ShowArrival may play an effect, and the caller's callback gets the value. Pools and
 * counters belong to the configuration, so overlapping bursts share them. The pools are tied to
 * the service's PersistentBehaviour, and are built again on the next burst after being dropped.
 */
using QuillmoorGames.Velk.Game.LiveAssets;

namespace QuillmoorGames.Velk.Game.UI.FlyingObjects;

/// <summary>One kind of flight: its icons, how many an amount makes, and their timing. Its targets share its pools and counts.</summary>
public sealed class FlyingObjectsConfig
{
    const int UncappedPoolSize = 32;
    const int EffectPoolSize = 10;

    public float baseSpreadDuration = 0.6f;
    public float baseHoldTime = 0.5f;
    public float baseMoveFastDuration = 0.5f;

    /// <summary>Each icon's times are stretched by a factor between this and <see cref="maxDragFactor"/>.</summary>
    public float minDragFactor = 0.8f;
    public float maxDragFactor = 1.5f;

    /// <summary>How far icons spread from the spawn point, in world units.</summary>
    public float spreadOffsetRange = 1.5f;
    public float finalScaleSize = 0.3f;
    public Curve spawnCurve = Curve.EaseOut;

    /// <summary>Drives the horizontal part of the way to the target, which bends the path.</summary>
    public Curve pathCurve = Curve.EaseIn;

    /// <summary>Shown at the target when an icon arrives.</summary>
    public ITemplate<ISceneNode>? uiEffectObject;
    public float uiEffectWaitTime = 1;

    /// <summary>The effect shows at every so many arrivals.</summary>
    public int uiEffectInterval = 1;
    public int amountPerObject = 1;

    /// <summary>0 sets no cap.</summary>
    public int maxObjectsPerTrigger;

    ObjectPool? objectPool;
    ObjectPool? uiEffectPool;
    /// <summary>
    /// Icons in flight over all bursts of this configuration, which is what IsPlaying reports.
    /// </summary>
    int spawnCount;
    int uiEffectCounter;

    public required string Id { get; init; }
    public ITemplate<ISceneNode>? TemplateToSpawn { get; init; }
    public bool IsPlaying => spawnCount > 0;

    public int GetNumberToSpawn(int amount)
    {
        // Rounds down, so 25 at 10 per object makes 2 icons and 9 makes none. A zero divisor gives
        // no icons instead of an exception.
        var count = amountPerObject == 0 ? 0 : amount / amountPerObject;
        return maxObjectsPerTrigger > 0 ? Math.Min(count, maxObjectsPerTrigger) : count;
    }

    /// <summary>Launches icons whose values add up to the amount. Nothing flies before the flying scene has loaded.</summary>
    public void StartSpawningOfObjects(
        IFlyingObjectsService flyingObjectsService,
        Vector3 spawnPosition,
        Vector3 targetPosition,
        int amount,
        string? assetId,
        AssetType assetType,
        Action<int> onObjectHit
    )
    {
        // Starts at a multiple of any interval, so the first icon to land in a new burst shows the
        // effect.
        uiEffectCounter = 0;
        var count = GetNumberToSpawn(amount);
        // Leaving here launches nothing and never calls onObjectHit, so a caller cannot count on a
        // callback. The count is checked first, and no pools are built for an empty burst.
        if (
            count < 1
            || flyingObjectsService.PersistentBehaviour.OrNull() is not { } runner
            || EnsurePools(flyingObjectsService, runner) is not { } icons
        )
            return;

        for (var i = 0; i < count; i++)
        {
            // The last icon carries the remainder, so the values add up exactly: 25 over 2 icons
            // gives 12 and 13.
            var value = amount / count + (i == count - 1 ? amount % count : 0);
            var icon = icons.Get(spawnPosition);
            icon.GetComponent<FlyingObject>()?.Setup(assetId, assetType);
            spawnCount++;
            Flight(icon.Transform, targetPosition)
                .WithTarget(runner)
                .OnComplete(() =>
                {
                    // Lowered before onObjectHit runs, so a callback for the last icon in flight
                    // already sees IsPlaying as false.
                    spawnCount--;
                    icons.Release(icon);
                    ShowArrival(targetPosition, runner);
                    onObjectHit(value);
                });
        }
    }

    public void DisposePool()
    {
        // Destroys the idle copies only, as those in use are not on the stack. The count is zeroed
        // too, or a flight that never completes would keep IsPlaying true.
        objectPool?.Clear();
        uiEffectPool?.Clear();
        (objectPool, uiEffectPool, spawnCount) = (null, null, 0);
    }

    static float Between(float min, float max) => Maths.Lerp(min, max, Random.Shared.NextSingle());

    ObjectPool? EnsurePools(IFlyingObjectsService service, Component runner)
    {
        if (objectPool is not null || TemplateToSpawn is null)
            return objectPool;

        // A configuration outlives the scene that holds its icons.
        Disposable.Create(DisposePool).AddTo(runner);
        uiEffectPool = uiEffectObject is null
            ? null
            : new(uiEffectObject, service.FlyingObjectsContainer, EffectPoolSize);
        // The size limits how many idle icons are kept, not how many may fly at once.
        return objectPool = new(
            TemplateToSpawn,
            service.FlyingObjectsContainer,
            maxObjectsPerTrigger > 0 ? maxObjectsPerTrigger : UncappedPoolSize
        );
    }

    TweenSequence Flight(Transform icon, Vector3 target)
    {
        // One factor stretches all three phases of an icon, so icons drift apart in time. The
        // default phases add up to 1.6, which makes a flight last from 1.28 to 2.4.
        var drag = Between(minDragFactor, maxDragFactor);
        // Read after the icon was activated, so a random size given to it on enabling is where the
        // shrinking starts.
        var (start, startScale) = (icon.Position, icon.LocalScale);
        // X and Y are drawn separately, so icons scatter over a square around the start, at
        // unchanged depth.
        var spread = start + new Vector3(Between(-1, 1), Between(-1, 1), 0) * spreadOffsetRange;
        return Tween
            .Sequence()
            .Append(
                Tween.Progress(
                    baseSpreadDuration * drag,
                    t => icon.Position = Maths.Lerp(start, spread, spawnCurve.Evaluate(t))
                )
            )
            .AppendPause(baseHoldTime * drag)
            .Append(Tween.Progress(baseMoveFastDuration * drag, MoveToTarget));

        void MoveToTarget(float t)
        {
            icon.Position = new(
                Maths.Lerp(spread.X, target.X, pathCurve.Evaluate(t)),
                Maths.Lerp(spread.Y, target.Y, t),
                spread.Z
            );
            icon.LocalScale = Maths.Lerp(startScale, new Vector3(finalScaleSize), t);
        }
    }

    void ShowArrival(Vector3 position, Component runner)
    {
        // The lower bound of 1 keeps an interval of 0 from dividing by zero, and makes every
        // arrival show the effect.
        if (uiEffectCounter % Math.Max(uiEffectInterval, 1) != 0 || uiEffectPool is not { } effects)
        {
            uiEffectCounter++;
            return;
        }

        // Icons that land meanwhile show it too.
        var effect = effects.Get(position);
        Tween
            .Sequence()
            .AppendPause(uiEffectWaitTime)
            .WithTarget(runner)
            .OnComplete(() =>
            {
                effects.Release(effect);
                uiEffectCounter++;
            });
    }

    /// <summary>Copies of a template, each handed out at the template's own scale.</summary>
    sealed class ObjectPool(ITemplate<ISceneNode> template, Transform? parent, int maxSize)
    {
        readonly Stack<SceneObject> idle = new();
        /// <summary>
        /// Taken from each fresh copy before it gets a parent. A returned icon still has the
        /// shrunken scale of its last flight, so Get has to restore this one.
        /// </summary>
        Vector3 templateScale;

        public SceneObject Get(Vector3 position)
        {
            var item = idle.TryPop(out var reused) ? reused : Create();
            (item.Transform.Position, item.Transform.LocalScale) = (position, templateScale);
            // Activated only once placed and scaled, so that it does not appear where it last
            // landed, and a component that sets its own scale on enabling is not overruled.
            item.SetActive(true);
            return item;
        }

        public void Release(SceneObject item)
        {
            item.SetActive(false);
            if (idle.Count < maxSize)
                idle.Push(item);
            else
                item.Destroy();
        }

        public void Clear()
        {
            while (idle.TryPop(out var item))
                item.Destroy();
        }

        SceneObject Create()
        {
            var item = template.Build().SceneObject;
            templateScale = item.Transform.LocalScale;
            item.SetActive(false);
            item.Transform.SetParent(parent, keepWorldPose: false);
            return item;
        }
    }
}
