/*
 * Hands out card slots and takes them back, making a new one from the template only when all are
 * taken. Slots are never removed from the list, so each keeps its index and with it its position.
 * A slot comes back through its own Dispose, which calls ReleaseCardRenderTexture.
 */
namespace QuillmoorGames.Velk.Game.Cards;

/// <summary>A growing pool of places in which a card can be drawn into a texture.</summary>
public sealed class CardRenderTextureManager : Component
{
    public Vector3 baseLocalPosition;
    public Vector3 gap;
    public ITemplate<CardRenderTexture> template = null!;

    readonly List<CardRenderTexture> slots = [];
    readonly HashSet<CardRenderTexture> taken = [];

    public static CardRenderTextureManager? Instance { get; private set; }

    /// <summary>The first free slot, which its taker disposes.</summary>
    public CardRenderTexture FetchCardRenderTexture()
    {
        var index = slots.FindIndex(slot => !taken.Contains(slot));
        if (index < 0)
        {
            index = slots.Count;
            slots.Add(template.Instantiate(Transform));
        }

        var free = slots[index];
        // With a gap of 10 on x, the slot at index 2 stands 20 along x from the base position.
        free.Transform.LocalPosition = baseLocalPosition + gap * index;
        taken.Add(free);
        free.SetActive(true);
        return free;
    }

    public void ReleaseCardRenderTexture(CardRenderTexture slot) => taken.Remove(slot);

    protected override void OnCreated() =>
        slots.AddRange(this.GetComponentsInChildren<CardRenderTexture>(includeInactive: true));

    protected override void OnEnabled()
    {
        if (Instance.Exists() && Instance != this)
        {
            GameLogger.Warning("CardRenderTextureManager already exists!");
            // OnDisabled leaves Instance alone in this case, as it still points to the first
            // manager.
            this.SetActive(false);
            return;
        }

        Instance = this;
    }

    protected override void OnDisabled()
    {
        if (Instance == this)
            Instance = null;
    }
}
