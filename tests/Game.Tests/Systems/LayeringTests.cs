/*
 * Keeps the Util and Systems folders from depending on other game code. An assembly does not
 * record folders, so the type names are taken from the source files with a regular expression.
 * Reflection then collects the types each of them uses, in declarations and in the IL of its
 * methods. The resulting "user -> used" pairs must equal knownReferences exactly.
 */
using System.Reflection;
using System.Reflection.Emit;
using System.Text.RegularExpressions;

namespace Tamberlyn.Game.Tests.Systems;

/// <summary>The game is one assembly, so the compiler cannot keep its lowest folders independent of the rest.</summary>
public class LayeringTests
{
    /// <summary>
    /// DeclaredOnly leaves out inherited members, so that a use is charged to the type that
    /// contains it.
    /// </summary>
    const BindingFlags Declared = BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Instance | BindingFlags.Static | BindingFlags.DeclaredOnly;

    /// <summary>Frozen: entries may be removed, not added.</summary>
    static readonly string[] knownReferences =
    [
        "MainThread -> CrashReporter",
        "RenderUtil -> GameDataBase",
        "TaskSequence -> CrashReporter",
        "ThreadSafeEngine -> Array2DSpriteManager",
        "ThreadSafeEngine -> Chunk",
        "ThreadSafeEngine -> Config",
        "ThreadSafeEngine -> CrashReporter",
        "ThreadSafeEngine -> MaterialDataBase",
        "ThreadSafeEngine -> WorldEntity",
    ];

    /// <summary>
    /// Maps each opcode to the kind of its operand. Two-byte opcodes start with 0xFE and are
    /// therefore negative as a short.
    /// </summary>
    static readonly Dictionary<short, OperandType> operandTypes =
        typeof(OpCodes).GetFields().Select(static field => (OpCode)field.GetValue(null)!).ToDictionary(static code => code.Value, static code => code.OperandType);

    [Fact]
    public void Util_and_Systems_do_not_use_the_rest_of_the_game()
    {
        var game = typeof(GameStart).Assembly;
        var lowerTypes = FindDeclaredTypes("Util").Concat(FindDeclaredTypes("Systems")).ToHashSet();
        // Nested types count as their outermost type, because only that one has a known folder.
        // Names that begin with '<' cannot be declared in C# source and are left out, as are
        // generic parameters and types of other assemblies.
        var references = (from type in game.GetTypes()
                          where lowerTypes.Contains(GetOutermostName(type))
                          from used in GetUsedTypes(type).SelectMany(WithTypeArguments)
                          where used.Assembly == game && !used.IsGenericParameter && GetOutermostName(used) is not ['<', ..] && !lowerTypes.Contains(GetOutermostName(used))
                          select $"{GetOutermostName(type)} -> {GetOutermostName(used)}").ToHashSet();
        Assert.False(references.Except(knownReferences).Any(),
            $"Move the code to the folder of its subject, or pass in what it needs: {string.Join(", ", references.Except(knownReferences))}");
        // An entry that is no longer needed fails as well, so a removed dependency cannot come
        // back unnoticed.
        Assert.False(knownReferences.Except(references).Any(), $"Remove from the list: {string.Join(", ", knownReferences.Except(references))}");
    }

    /// <summary>
    /// The pattern starts at the beginning of a line, so indented nested types are not found. The
    /// greedy prefix takes in modifiers: "public record struct Foo" yields Foo.
    /// </summary>
    static IEnumerable<string> FindDeclaredTypes(string folder) =>
        from file in Directory.EnumerateFiles(Path.Combine(Assets.Root, "../src/Game", folder), "*.cs", SearchOption.AllDirectories)
        from match in Regex.Matches(File.ReadAllText(file), @"^(?:[a-z]+ )*(?:class|struct|enum|interface|record|delegate \S+) (\w+)", RegexOptions.Multiline)
        select match.Groups[1].Value;

    /// <summary>
    /// Cuts the arity from generic names, so that "Pool`1" matches the Pool found in the source.
    /// </summary>
    static string GetOutermostName(Type type) => type.DeclaringType is { } outer ? GetOutermostName(outer) : type.Name.Split('`')[0];

    /// <summary>
    /// Unwraps arrays, references and pointers and descends into type arguments:
    /// List&lt;Chunk[]&gt; yields List and Chunk.
    /// </summary>
    static IEnumerable<Type> WithTypeArguments(Type type) =>
        type.GetElementType() is { } element ? WithTypeArguments(element) : type.GenericTypeArguments.SelectMany(WithTypeArguments).Prepend(type);

    /// <summary>
    /// An interface has no base type and stands in for it itself, which is harmless because a type
    /// may use its own folder. A referenced method or field counts as a use of its declaring type.
    /// </summary>
    static IEnumerable<Type> GetUsedTypes(Type type) =>
    [
        type.BaseType ?? type,
        .. type.GetInterfaces(),
        .. type.GetFields(Declared).Select(static field => field.FieldType),
        .. type.GetMembers(Declared).OfType<MethodBase>().SelectMany(static method => method.GetParameters().Select(static parameter => parameter.ParameterType)
            .Concat(GetReferencedMembers(method).Select(static member => member as Type ?? member.DeclaringType!))),
    ];

    /// <summary>The types, methods and fields that the method's IL refers to.</summary>
    static IEnumerable<MemberInfo> GetReferencedMembers(MethodBase method)
    {
        const byte TwoByteOpCodePrefix = 0xFE;
        // Abstract and external methods have no body and yield nothing.
        var code = method.GetMethodBody()?.GetILAsByteArray() ?? [];
        // The index has no fixed step: each round reads one opcode and then skips its operand. One
        // wrong size would make the rest of the method unreadable.
        for (var i = 0; i < code.Length;)
        {
            // For the bytes FE 01 the key is 0xFE01, which is -511 as a short. Afterwards the
            // index points at the operand.
            var operand = operandTypes[code[i++] is var first && first == TwoByteOpCodePrefix ? (short)(first << 8 | code[i++]) : first];
            // These operands are metadata tokens. The generic arguments are passed along because a
            // token may refer to a type parameter of the method or its type.
            if (operand is OperandType.InlineField or OperandType.InlineMethod or OperandType.InlineType or OperandType.InlineTok)
                yield return method.Module.ResolveMember(BitConverter.ToInt32(code, i), method.DeclaringType!.GetGenericArguments(), method.IsGenericMethod ? method.GetGenericArguments() : null)!;
            // A switch holds a count and then one 4-byte target for each case, so three cases take
            // 16 bytes. Tokens, long branches, int and float operands fall under the default of 4.
            i += operand switch
            {
                OperandType.InlineNone => 0,
                OperandType.ShortInlineBrTarget or OperandType.ShortInlineI or OperandType.ShortInlineVar => 1,
                OperandType.InlineVar => 2,
                OperandType.InlineI8 or OperandType.InlineR => 8,
                OperandType.InlineSwitch => 4 + 4 * BitConverter.ToInt32(code, i),
                _ => 4,
            };
        }
    }
}
