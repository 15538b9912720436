namespace QuillmoorGames.Velk.Scenes;

/// <summary>Sizes and places for parts, which hold both inside layout groups and outside them.</summary>
public static class Sizing
{
    extension<T>(T node)
        where T : ISceneNode
    {
        public T Size(float width, float height) => node.Width(width).Height(height);

        public T Size(float side) => node.Size(side, side);

        public T Width(float width)
        {
            var element = node.GetOrAdd<LayoutElement>();
            (element.MinWidth, element.PreferredWidth, element.FlexibleWidth) = (width, width, 0);
            return Fix(node, Axis.Horizontal, width);
        }

        public T Height(float height)
        {
            var element = node.GetOrAdd<LayoutElement>();
            (element.MinHeight, element.PreferredHeight, element.FlexibleHeight) = (height, height, 0);
            return Fix(node, Axis.Vertical, height);
        }

        public T MinWidth(float width) => node.Also(self => self.GetOrAdd<LayoutElement>().MinWidth = width);

        public T MinHeight(float height) => node.Also(self => self.GetOrAdd<LayoutElement>().MinHeight = height);

        /// <summary>Takes a share of the spare room along its row or column. In a row, equal shares make equal widths.</summary>
        public T Grow(float share = 1) => node.With(new GrowingElement(share));

        /// <summary>Keeps to the width of its content: neither stretched by a column nor squeezed by a row.</summary>
        public T Hug() => node.With(new HuggingElement());

        /// <summary>Takes its height from its width.</summary>
        public T Aspect(float widthOverHeight) =>
            node.With(new AspectRatioFitter { Mode = AspectMode.WidthControlsHeight, AspectRatio = widthOverHeight });

        /// <summary>Outside a layout group: takes the size of its content along an axis.</summary>
        public T FitContent(Axis axis) => SetFit(node, axis, FitMode.PreferredSize);

        /// <summary>
        /// Pins it to a place in its parent, outside any layout, at its given size or that of its content.
        /// The offsets run inwards from an edge, and right and up from the middle.
        /// </summary>
        public T At(Anchor anchor, float x = 0, float y = 0)
        {
            var (rect, point) = (Unlay(node), anchor.ToPoint());
            rect.AnchorMin = rect.AnchorMax = rect.Pivot = point;
            rect.AnchoredPosition = new Vector2(point.X == 1 ? -x : x, point.Y == 1 ? -y : y);
            return FitUnlessSized(FitUnlessSized(node, Axis.Horizontal), Axis.Vertical);
        }

        /// <summary>Arranges it by the room that the window leaves on either side of its portrait column, now and after each resize.</summary>
        public T ByRoom(Action<T, float> arrange) => node.With(new SideRoom(room => arrange(node, room)));

        /// <summary>Arranges it by how many columns of a page's width the window has room for: 1 in a tall one, up to 3.</summary>
        public T ByColumns(Action<T, int> arrange)
        {
            var arrangedFor = 0;
            return node.ByRoom(
                (part, room) =>
                {
                    if (Kit.ColumnsWithin(Sizes.ScreenWidth + 2 * room) is var columns && columns != arrangedFor)
                        arrange(part, arrangedFor = columns);
                }
            );
        }

        /// <summary>Stretches it along one edge of its parent, outside any layout, as thick as given or as its content.</summary>
        public T Dock(Anchor edge, float? thickness = null, float inset = 0, float margin = 0)
        {
            var across = edge is Anchor.Left or Anchor.Right ? Axis.Horizontal : Axis.Vertical;
            var (rect, point, along) = (Unlay(node), edge.ToPoint(), 1 - (int)across);
            (rect.AnchorMin, rect.AnchorMax, rect.Pivot) = (
                point.WithElement(along, 0),
                point.WithElement(along, 1),
                point
            );
            rect.AnchoredPosition = Vector2.Zero.WithElement((int)across, point[(int)across] == 1 ? -inset : inset);
            rect.SizeDelta = rect.SizeDelta.WithElement(along, -2 * margin);
            return thickness is { } size ? Fix(node, across, size) : FitUnlessSized(node, across);
        }

        /// <summary>Makes it cover its parent, outside any layout. A negative margin reaches beyond the parent.</summary>
        public T Fill(Padding margin = default) => node.Span(0, 0, 1, 1, margin);

        /// <summary>Makes it cover a part of its parent, outside any layout, in fractions from the bottom left.</summary>
        public T Span(float left, float bottom, float right, float top, Padding margin = default)
        {
            var rect = Unlay(node);
            node.GetComponent<ContentSizeFitter>()?.Remove();
            (rect.AnchorMin, rect.AnchorMax) = (new Vector2(left, bottom), new Vector2(right, top));
            rect.SetOffsets(new Vector2(margin.Left, margin.Bottom), new Vector2(-margin.Right, -margin.Top));
            return node;
        }

        /// <summary>The room inside a row, column, stack, grid, panel or button.</summary>
        public T Pad(Padding padding) => node.Also(self => GroupOf(self).Padding = padding);

        public T Pad(float horizontal, float vertical) => node.Pad(new Padding(horizontal, vertical));

        public T Pad(float left, float top, float right, float bottom) =>
            node.Pad(new Padding(left, top, right, bottom));

        /// <summary>The room between the children of a row, column or grid.</summary>
        public T Spaced(float gap)
        {
            if (GroupOf(node) is GridLayoutGroup grid)
                grid.Spacing = new Vector2(gap);
            else
                ((LinearLayoutGroup)GroupOf(node)).Spacing = gap;
            return node;
        }

        /// <summary>Where a group puts its children when they leave room.</summary>
        public T Align(Anchor alignment) => node.Also(self => GroupOf(self).ChildAlignment = alignment);

        /// <summary>Where this child sits across its row or column, or in its stack, at the size of its content.</summary>
        public T AlignSelf(Anchor alignment) => node.Also(self => self.GetOrAdd<LayoutElement>().Alignment = alignment);

        /// <summary>Makes the children of a row as tall as the row.</summary>
        public T Stretching() => node.Also(self => ((LinearLayoutGroup)GroupOf(self)).StretchChildren = true);
    }

    static LayoutGroup GroupOf(ISceneNode node) =>
        node.GetComponent<LayoutGroup>()
        ?? throw new InvalidOperationException($"{node} lays out no children: put it into a Stack first.");

    static RectTransform Unlay(ISceneNode node)
    {
        node.GetOrAdd<LayoutElement>().IgnoreLayout = true;
        return node.SceneObject.RectTransform;
    }

    static T Fix<T>(T node, Axis axis, float size)
        where T : ISceneNode
    {
        var (rect, index) = (node.SceneObject.RectTransform, (int)axis);
        if (rect.AnchorMin[index] != rect.AnchorMax[index])
            (rect.AnchorMin, rect.AnchorMax) = (
                rect.AnchorMin.WithElement(index, 0.5f),
                rect.AnchorMax.WithElement(index, 0.5f)
            );
        rect.SetSize(axis, size);
        return node.GetComponent<ContentSizeFitter>() is null ? node : SetFit(node, axis, FitMode.Unconstrained);
    }

    static T FitUnlessSized<T>(T node, Axis axis)
        where T : ISceneNode =>
        node.GetOrAdd<LayoutElement>().GetLayoutSize(axis) is { Flexible: 0, Preferred: >= 0 } size
            ? Fix(node, axis, size.Preferred)
            : node.FitContent(axis);

    static T SetFit<T>(T node, Axis axis, FitMode mode)
        where T : ISceneNode
    {
        var fitter = node.GetOrAdd<ContentSizeFitter>();
        if (axis == Axis.Horizontal)
            fitter.HorizontalFit = mode;
        else
            fitter.VerticalFit = mode;
        return node;
    }
}
