namespace Tamberlyn.Common;

public static partial class ListExtension
{
    /// <summary>The element, or the type's default when the index is outside the list.</summary>
    public static T? Get<T>(this IReadOnlyList<T> list, int index) => index >= 0 && index < list.Count ? list[index] : default;
}
