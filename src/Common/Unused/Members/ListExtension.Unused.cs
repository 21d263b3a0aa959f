/*
 * Adds a search that accepts null and a pairwise search for duplicates.
 */
namespace Tamberlyn.Common;

public static partial class ListExtension
{
    /// <summary>
    /// A null item returns -1 without a search, even if the list contains null.
    /// </summary>
    public static int IndexOfNullable<T>(this IList<T> list, T? item) => item is null ? -1 : list.IndexOf(item);

    /// <summary>Returns one entry for every pair of equal elements.</summary>
    public static List<T>? GetDuplicates<T>(this IReadOnlyList<T>? list)
    {
        if (list is null)
        {
            Log.Error("List is null!");
            return null;
        }
        var duplicates = new List<T>();
        // Each element is compared only with later ones, so [a, a, a] yields three entries, for
        // the pairs (0, 1), (0, 2) and (1, 2). The time grows with the square of the count.
        for (var i = 0; i < list.Count; i++)
            for (var k = i + 1; k < list.Count; k++)
                if (EqualityComparer<T>.Default.Equals(list[i], list[k]))
                    duplicates.Add(list[i]);
        return duplicates;
    }
}
