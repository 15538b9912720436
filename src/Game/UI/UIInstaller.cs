using QuillmoorGames.Velk.Game.UI.Tooltips;
using QuillmoorGames.Velk.Game.UI.UITags;

namespace QuillmoorGames.Velk.Game.UI;

/// <summary>Binds the services that the shared controls rely on.</summary>
public sealed class UIInstaller : IInstaller
{
    public void Install(Bindings bindings)
    {
        bindings.Single<ItemDragService>();
        bindings.Single<ReactiveUIService>();
        bindings.Single<TooltipService>();
        bindings.Single<UITagService>();
    }
}
