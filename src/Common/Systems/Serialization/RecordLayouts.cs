namespace Tamberlyn.Common;

/// <summary>A class as the data describes it.</summary>
/// <param name="name">Without its namespace, outer class and type arguments.</param>
/// <param name="members">Each with its type if that is primitive.</param>
/// <param name="position">Where the first object of the class describes it.</param>
/// <param name="valuesPosition">Where the values of that object begin.</param>
sealed class ClassLayout(string name, (string Name, PrimitiveKind? Kind)[] members, int position, int valuesPosition)
{
    Type? target;
    RecordMember?[] targetMembers = [];

    public string Name => name;

    public (string Name, PrimitiveKind? Kind)[] Members => members;

    public int Position => position;

    public int ValuesPosition => valuesPosition;

    /// <summary>The members of a type in the order of the data, with null for those that it lacks.</summary>
    public RecordMember?[] MapTo(Type type)
    {
        if (target != type)
            (target, targetMembers) = (type, Array.ConvertAll(members, entry => Array.Find(RecordType.Members(type), member => member.Name == entry.Name)));
        return targetMembers;
    }
}

/// <param name="Kind">The type of the elements if it is primitive.</param>
/// <param name="IsText">The elements are strings.</param>
readonly record struct ArrayLayout(int Count, PrimitiveKind? Kind, bool IsText);
