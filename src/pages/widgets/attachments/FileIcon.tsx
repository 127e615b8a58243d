/*
 * Maps each kind of file to a decorative icon, which is hidden from screen readers.
 */
import {
  Cloud,
  File,
  FileAudio,
  FileCode,
  FileImage,
  FileText,
  FileVideo,
  type LucideIcon,
} from 'lucide-react';
import type { FileKind } from './fileKinds';

/**
 * The `Record` type makes a kind without an icon a compile error.
 */
const ICONS: Record<FileKind, LucideIcon> = {
  image: FileImage,
  video: FileVideo,
  audio: FileAudio,
  pdf: FileText,
  html: FileCode,
  text: FileText,
  outside: Cloud,
  other: File,
};

export function FileIcon({ kind }: { kind: FileKind }) {
  const Icon = ICONS[kind];
  return <Icon aria-hidden />;
}
