/*
 * Shows as many copies of a template as there are positions. SetPositions returns surplus copies
 * to a pool, reuses the active ones in list order and gets more from FetchNewTransform, which
 * tries the pool before it instantiates. Returned copies are deactivated and kept, not destroyed.
 */
namespace QuillmoorGames.Velk.Game.Match.VFX;

/// <summary>Keeps one copy of a template at each of some places, reusing idle copies.</summary>
public sealed class PositionContainer : Component
{
    public ITemplate<Transform>? template;

    readonly List<Transform> instantiated = [];
    readonly Queue<Transform> pool = [];
    (Quaternion Rotation, Vector3 Scale) templatePose = (Quaternion.Identity, Vector3.One);

    public void SetPositions(
        IReadOnlyList<Vector3> positions,
        IReadOnlyList<Quaternion>? rotations = null,
        IReadOnlyList<Vector3>? scales = null
    )
    {
        // Returns copies from the end, so that those at lower indexes keep their places: going
        // from 5 positions to 3 returns index 4 and then index 3.
        while (instantiated.Count > positions.Count)
            ReturnTransform(instantiated[^1]);

        for (var i = 0; i < positions.Count; i++)
        {
            // A fetched copy is appended to the list, so it lands at index i and the next pass
            // finds the list in step.
            if ((instantiated.ElementAtOrDefault(i) ?? FetchNewTransform()) is not { } node)
                return;

            // A list that is null or shorter than positions leaves the remaining copies with the
            // template's pose.
            node.SetPositionAndRotation(positions[i], i < rotations?.Count ? rotations[i] : templatePose.Rotation);
            node.LocalScale = i < scales?.Count ? scales[i] : templatePose.Scale;
        }
    }

    public Transform? FetchNewTransform()
    {
        if (!pool.TryDequeue(out var node))
        {
            if (template is null)
            {
                GameLogger.Error("no template to duplicate!", this);
                return null;
            }

            node = template.Instantiate(this);
            // Read before the copy is posed, because a reused copy still has its last pose and
            // can't supply the default.
            templatePose = (node.Rotation, node.LocalScale);
        }

        node.SetActive(true);
        instantiated.Add(node);
        return node;
    }

    public void ReturnTransform(Transform node)
    {
        node.SetActive(false);
        instantiated.Remove(node);
        pool.Enqueue(node);
    }
}
