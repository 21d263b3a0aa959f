/*
 * Keeps drawables packed at the front of one array and stores each one's slot in its ListIndex, so
 * that removal needs no search.
 */
namespace Tamberlyn.Engine;

/// <summary>All enabled drawables, in no particular order.</summary>
static class DrawableList
{
    static Drawable[] items = new Drawable[1024];
    static int count;

    public static ReadOnlySpan<Drawable> Items => items.AsSpan(0, count);

    public static void Add(Drawable drawable)
    {
        if (count == items.Length)
            Array.Resize(ref items, count * 2);
        drawable.ListIndex = count;
        items[count++] = drawable;
    }

    public static void Remove(Drawable drawable)
    {
        var index = drawable.ListIndex;
        if (index < 0)
            return;
        var last = items[--count];
        items[index] = last;
        last.ListIndex = index;
        items[count] = null!;
        // Comes last, because the removed drawable may itself be the final entry, whose index was
        // just rewritten.
        drawable.ListIndex = -1;
    }
}
