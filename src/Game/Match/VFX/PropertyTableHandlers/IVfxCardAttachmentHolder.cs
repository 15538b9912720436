namespace QuillmoorGames.Velk.Game.Match.VFX.PropertyTableHandlers;

/// <summary>A card whose parts an effect may have borrowed; they are given back before the whole card is lent.</summary>
public interface IVfxCardAttachmentHolder
{
    IEnumerable<VfxCardAttachment?> GetChildVfxCardAttachments();
}
