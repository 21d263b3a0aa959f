/*
 * Turns each partial class that needs it into one generated source file plus its diagnostics. A
 * cheap syntax filter picks the candidates, Write resolves the symbol and lets ClassWriter produce
 * the text, and the output step reports the errors and adds the file. Results are compared by
 * value, so an edit that leaves a class's output unchanged doesn't run the output step again.
 */
using System.Collections.Immutable;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp;
using Microsoft.CodeAnalysis.CSharp.Syntax;

namespace Tamberlyn.Session.Generator;

/// <summary>
/// Generates the serialization code of networked classes: backing fields for partial properties with [Networked],
/// and send and receive code for partial methods with [RemoteCall].
/// </summary>
[Generator]
public sealed class Generator : IIncrementalGenerator
{
    public void Initialize(IncrementalGeneratorInitializationContext context)
    {
        var classes = context.SyntaxProvider.CreateSyntaxProvider(
            static (node, _) => node is ClassDeclarationSyntax type && type.Modifiers.Any(m => m.ValueText == "partial"),
            static (syntax, cancellation) => Write(syntax.SemanticModel.GetDeclaredSymbol((ClassDeclarationSyntax)syntax.Node, cancellation), syntax.Node));
        context.RegisterSourceOutput(classes, static (output, written) =>
        {
            if (written is not { } result)
                return;
            foreach (var diagnostic in result.Diagnostics)
                output.ReportDiagnostic(diagnostic);
            output.AddSource(result.Name + ".g.cs", result.Source);
        });
    }

    /// <summary>Generates a partial class only once, for its first declaration.</summary>
    static Result? Write(INamedTypeSymbol? type, SyntaxNode part)
    {
        // The transform runs for every partial part. With two parts, only the node that is the
        // symbol's first reference passes; otherwise AddSource would get the same file name twice
        // and throw.
        if (type is null || type.DeclaringSyntaxReferences[0].GetSyntax() != part)
            return null;
        var diagnostics = ImmutableArray.CreateBuilder<Diagnostic>();
        var writer = new ClassWriter(type, diagnostics);
        // Arguments are evaluated left to right, so Write fills the shared builder before
        // ToImmutable copies it.
        return writer.IsEmpty ? null : new Result(writer.Name, writer.Write(), diagnostics.ToImmutable());
    }

    sealed record Result(string Name, string Source, ImmutableArray<Diagnostic> Diagnostics)
    {
        /// <summary>
        /// ImmutableArray's own equality compares the underlying array's reference, which differs
        /// on every run, so the elements are compared instead.
        /// </summary>
        public bool Equals(Result? other) => other is not null && Name == other.Name && Source == other.Source && Diagnostics.SequenceEqual(other.Diagnostics);
        public override int GetHashCode() => Source.GetHashCode();
    }
}
