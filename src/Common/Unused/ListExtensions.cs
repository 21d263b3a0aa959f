/*
 * Shuffles a list in place with the Fisher–Yates method.
 */
namespace Tamberlyn.Common;

public static class ListExtensions
{
    public static void Shuffle<T>(this IList<T> values)
    {
        for (var i = values.Count - 1; i > 0; i--)
        {
            // The upper bound is exclusive, so i + 1 lets an element stay where it is.
            var j = Random.Shared.Next(i + 1);
            (values[i], values[j]) = (values[j], values[i]);
        }
    }
}
