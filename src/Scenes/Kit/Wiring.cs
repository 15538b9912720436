namespace QuillmoorGames.Velk.Scenes;

/// <summary>Ways to name, equip and adjust a part without leaving the expression that nests it.</summary>
public static class Wiring
{
    /// <summary>Adds a component and returns the component, to wire a field with it.</summary>
    public static T As<T>(this ISceneNode node, T component)
        where T : Component => node.SceneObject.Add(component);

    /// <summary>The part's component of this type, which is added if it is missing.</summary>
    public static T As<T>(this ISceneNode node)
        where T : Component, new() => node.GetOrAdd<T>();

    extension<T>(T node)
        where T : ISceneNode
    {
        /// <summary>Adds components and returns the part.</summary>
        public T With(params ReadOnlySpan<Component> components)
        {
            foreach (var component in components)
                node.SceneObject.Add(component);
            return node;
        }

        public T Also(Action<T> adjust)
        {
            adjust(node);
            return node;
        }

        /// <summary>Tests click parts without a text by this name.</summary>
        public T Named(string name) => node.Also(self => self.SceneObject.Name = name);

        public T Hidden() => node.Also(self => self.SetActive(false));

        public T Scaled(float scale) => node.Also(self => self.SceneObject.Transform.LocalScale = new Vector3(scale));

        /// <summary>Turns it anticlockwise.</summary>
        public T Turned(float degrees) =>
            node.Also(self => self.SceneObject.Transform.LocalEulerAngles = new Vector3(0, 0, degrees));

        /// <summary>Colours the part's own graphic.</summary>
        public T Tint(Colour colour) => node.Also(self => GraphicOf(self).Colour = colour);

        /// <summary>Fades the part with everything in it.</summary>
        public T Opacity(float alpha) => node.Also(self => self.GetOrAdd<CanvasGroup>().Alpha = alpha);

        /// <summary>Makes the part's whole rect take the pointer, for a handler on it or to block what is behind.</summary>
        public T Solid() =>
            node.Also(self => (self.GetComponent<Graphic>() ?? self.As<HitArea>()).RaycastTarget = true);

        /// <summary>Lets the pointer through the part and everything in it.</summary>
        public T Ghost() => node.Also(self => self.GetOrAdd<CanvasGroup>().BlocksRaycasts = false);

        /// <summary>Draws the part on a sorting layer of its own, over what surrounds it and free of masks.</summary>
        public T Lifted(string layer, int order = 0) =>
            node.With(
                new Canvas
                {
                    OverrideSorting = true,
                    SortingLayer = layer,
                    SortingOrder = order,
                }
            );
    }

    static Graphic GraphicOf(ISceneNode node) =>
        node as Graphic
        ?? node.GetComponent<Graphic>()
        ?? throw new InvalidOperationException($"{node} has no graphic.");
}
